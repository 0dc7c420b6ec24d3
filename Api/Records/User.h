// The signed-in player, the profiles of others, and the players' boards.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankStatistics.h"

namespace Quarnel::Api {
struct UserDto {
  RECORD;
  Text UniqueId;
  Text Email;
  Text EthAccount;
  Text CountryCode;
  Text TimeZone;
  Text Nickname;
  Decimal Gold;
  Decimal Usd;
  std::int32_t BoosterImproveDamage = 0;
  std::int32_t BoosterMicroStun = 0;
  std::int32_t BoosterSlowdown = 0;
  std::int32_t BoosterTransparentBullets = 0;
  std::int32_t Rating = 0;
  List<Text> LoginMethods;
  Text Region;
};
std::int32_t GetBoostersCount(const UserDto& user, BoosterType type);

struct UserGameStatusDto {
  RECORD;
  UserGameStateType State{};
  Text MatchType;
};

struct UserProfileDto {
  RECORD;
  Text UniqueId;
  Text Nickname;
  bool Online = false;
  Text AvatarUrl;
  Text Email;
  Optional<std::int32_t> Tanks;
  Optional<std::int32_t> MaxRating;
  Optional<UserGameStatusDto> GameStatus;
  Optional<TankStatisticDto> Statistics;
};

struct UserStatRowDto {
  RECORD;
  std::int32_t Position = 0;
  Text Nickname;
  std::int32_t Value = 0;
};

struct UserStatsSliceDto {
  RECORD;
  List<Optional<UserStatRowDto>> Rows;
  Optional<UserStatRowDto> Me;
  std::int32_t Total = 0;
};

struct UserLeaderboardRowDto {
  RECORD;
  std::int32_t Position = 0;
  Text UserNickname;
  Text UserUniqueId;
  std::int32_t Rating = 0;
};

struct UserLeaderboardDto {
  RECORD;
  Optional<UserLeaderboardRowDto> Pinned;
  List<Optional<UserLeaderboardRowDto>> Rows;
  std::int32_t Total = 0;
};
}  // namespace Quarnel::Api
