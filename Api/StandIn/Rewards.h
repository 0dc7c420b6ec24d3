#pragma once
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Records/MatchResult.h"
#include "Api/Records/Tank.h"
#include "Api/StandIn/SavedGame.h"

namespace Quarnel::Api::StandIn {
// The prize of each winner, exactly as the stake's row in the menu shows it.
Decimal PrizeFor(const MatchModeConfig& mode, const Decimal& stake);

// Adds the gains of a match to the figures that the room knows; damage comes in thousandths.
MatchPlayerResult RewardFor(MatchPlayerResult figures, const MatchModeConfig& mode, const Decimal& stake,
                            const TankDto& tank, const UserDto& user);
// The same for the tank and its player, without the gold.
void Apply(const MatchPlayerResult& result, const MatchModeConfig& mode, OwnedTank& tank, UserDto& user);
}  // namespace Quarnel::Api::StandIn
