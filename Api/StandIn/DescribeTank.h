#pragma once
#include "Api/Records/Tank.h"
#include "Api/StandIn/SavedGame.h"

namespace Quarnel::Api::StandIn {
// A tank as its player sees it: all that follows from its state and from Tables.h.
TankDto Describe(const OwnedTank& tank, Instant now);

const TankStarProduct* StarOf(int level);  // none when there is no such star
Instant RefuelledBefore(Instant now);
}  // namespace Quarnel::Api::StandIn
