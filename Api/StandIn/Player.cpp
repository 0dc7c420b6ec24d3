#include "Api/StandIn/Player.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
Player::Player(Send send)
    : account{.UniqueId = "me",
              .Email = "player@example.org",
              .CountryCode = "de",
              .Nickname = "Player",
              .Gold = 1000,
              .Usd = 50,
              .BoosterImproveDamage = 2,
              .BoosterMicroStun = 1,
              .Rating = 120,
              .LoginMethods = {{"email"}},
              .Region = "eu"},
      send_(std::move(send)) {}
UserProfileDto Player::Profile() const {
  return {.UniqueId = account.UniqueId,
          .Nickname = account.Nickname,
          .Online = true,
          .MaxRating = account.Rating,
          .GameStatus = UserGameStatusDto{.State = UserGameStateType::None}};
}
static bool Change(Decimal& balance, const Decimal& by, const char* unit) {
  const Decimal after = balance + by;
  if (after < 0)
    throw Refusal{400, "no_enough_money:" + (-after).text() + " " + unit + " are missing"};
  balance = after;
  return by != 0;
}
void Player::ChangeGold(const Decimal& by) {
  if (Change(account.Gold, by, "gold"))
    Tell(UserEventDataUser{.Gold = account.Gold});
}
void Player::ChangeUsd(const Decimal& by) {
  if (Change(account.Usd, by, "dollars"))
    Tell(UserEventDataUser{.Usd = account.Usd});
}
}  // namespace Quarnel::Api::StandIn
