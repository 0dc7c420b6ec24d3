#include "Api/Records/User.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(UserDto) {
  FIELD(UniqueId);
  FIELD(Email);
  FIELD(EthAccount);
  FIELD(CountryCode);
  FIELD(TimeZone);
  FIELD(Nickname);
  FIELD(Gold, Required);
  FIELD(Usd, Required);
  FIELD(BoosterImproveDamage);
  FIELD(BoosterMicroStun);
  FIELD(BoosterSlowdown);
  FIELD(BoosterTransparentBullets);
  FIELD(Rating);
  FIELD(LoginMethods, Required);
  FIELD(Region);
}
std::int32_t GetBoostersCount(const UserDto& user, BoosterType type) {
  switch (type) {
    case BoosterType::ImproveDamage: return user.BoosterImproveDamage;
    case BoosterType::Microstun: return user.BoosterMicroStun;
    case BoosterType::Slowdown: return user.BoosterSlowdown;
    case BoosterType::TransparentBullets: return user.BoosterTransparentBullets;
    case BoosterType::None: break;
  }
  return 0;
}
FIELDS(UserGameStatusDto) {
  FIELD(State, Required);
  FIELD(MatchType);
}
FIELDS(UserProfileDto) {
  FIELD(UniqueId, Required);
  FIELD(Nickname, Required);
  FIELD(Online, Required);
  FIELD(AvatarUrl);
  FIELD(Email);
  FIELD(Tanks);
  FIELD(MaxRating);
  FIELD(GameStatus);
  FIELD(Statistics);
}
FIELDS(UserStatRowDto) {
  FIELD(Position);
  FIELD(Nickname, Required);
  FIELD(Value);
}
FIELDS(UserStatsSliceDto) {
  FIELD(Rows, Required);
  FIELD(Me);
  FIELD(Total);
}
FIELDS(UserLeaderboardRowDto) {
  FIELD(Position);
  FIELD(UserNickname, Required);
  FIELD(UserUniqueId, Required);
  FIELD(Rating);
}
FIELDS(UserLeaderboardDto) {
  FIELD(Pinned);
  FIELD(Rows, Required);
  FIELD(Total);
}
}  // namespace Quarnel::Api
