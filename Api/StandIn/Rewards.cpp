/*
 * Turns the figures of one player's match into experience, rating, wear, fuel and gold, then books
 * them on the tank and the player. RewardFor only computes, from a tank and user that it can't
 * change, and does all the limiting of experience and rating. Apply adds what it is given without
 * limiting these again, so it needs the same mode, and a tank and user that haven't changed in
 * between.
 */
#include "Api/StandIn/Rewards.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
Decimal PrizeFor(const MatchModeConfig& mode, const Decimal& stake) {
  // GroupSize counts the players of all teams together. With a stake of 5, six players and a
  // commission of 0.1 the pool is 27: one winner gets it all, while in two teams each of three
  // winners gets 27 * 2 / 6 = 9.
  const Decimal pool = stake * mode.GroupSize * (Decimal(1) - Tables::commission);
  return (mode.TeamsCount > 1 ? pool * mode.TeamsCount / mode.GroupSize : pool).shortest();
}

MatchPlayerResult RewardFor(MatchPlayerResult figures, const MatchModeConfig& mode, const Decimal& stake,
                            const TankDto& tank, const UserDto& user) {
  const bool isDraw = figures.Position == 0 && !figures.ForceQuit;
  const auto forPosition = [&](const List<std::int32_t>& row) {  // a player who leaves is the last one
    const std::size_t place = figures.ForceQuit ? row->size() : static_cast<std::size_t>(figures.Position);
    // A place beyond the row counts as its last, so whoever leaves a team match gets the gain of
    // the second team. A draw has place 0 and must not reach the index, which would be -1.
    return isDraw ? 0 : (*row)[std::min(place, row->size()) - 1];
  };
  MatchPlayerResult result = std::move(figures);
  result.DamageProduced /= 1000;
  result.DamageReceived /= 1000;
  // In a quick battle, second place with 3 kills gives 85 + 120 * 3 + 400 = 845, or 1690 when
  // doubled.
  result.Exp = result.ForceQuit ? 0
                                : mode.ExpConfig->ForParticipation + mode.ExpConfig->PerKill * result.Kills +
                                      forPosition(mode.ExpConfig->ForPosition);
  if (result.DoubleExp)  // a bonus of the match
    result.Exp *= 2;
  const int expLeft = std::max(0, tank.MaxExpPerDay - tank.ExpGainedPerDay);
  // Compared before the cut in the next line, after which it could never be true. Gaining exactly
  // what is left doesn't count as limited.
  result.LimitedExp = result.Exp > expLeft;
  result.Exp = std::min(result.Exp, expLeft);
  const int rating =
      forPosition(mode.RatingConfig->ForPosition) + (result.ForceQuit ? 0 : mode.RatingConfig->PerKill * result.Kills);
  // Apply picks between user and tank by the same flag. With a rating of 10, a loss of 18 becomes
  // one of 10.
  result.Rating = std::max(rating, -(mode.RatingForUser ? user.Rating : tank.Rating));  // nobody falls below 0
  result.DurabilityLoss = tank.IsFree ? 0 : std::min(Tables::wearOfMatch, tank.Durability);
  result.Fuel = mode.FuelCost;
  result.Gold = isDraw ? stake : result.Position == 1 && !result.ForceQuit ? PrizeFor(mode, stake) : 0;
  return result;
}

void Apply(const MatchPlayerResult& result, const MatchModeConfig& mode, OwnedTank& tank, UserDto& user) {
  (mode.RatingForUser ? user.Rating : tank.Rating) += result.Rating;
  tank.Exp += result.Exp;
  tank.ExpToday += result.Exp;
  tank.Wear += result.DurabilityLoss;
  tank.FuelUsed = std::min(Tables::fuel, tank.FuelUsed + result.Fuel);
  tank.Booster.reset();  // it is used up
  // A draw, at place 0, is neither won nor lost but still counts as a battle. Leaving is a loss
  // even from the first place.
  const bool isLost = result.Position > 1 || result.ForceQuit, isWon = result.Position == 1 && !isLost;
  TankStatisticDto& statistic = mode.TankStats == "rft" ? tank.Staked : tank.Free;
  statistic = Sum(statistic, {.Battles = 1,
                              .Win = isWon,
                              .Lose = isLost,
                              .DamageProduced = result.DamageProduced,
                              .Kill = result.Kills,
                              .Death = result.Deaths,
                              .Bonus = result.CollectedBonuses,
                              .DamageReceived = result.DamageReceived});
}
}  // namespace Quarnel::Api::StandIn
