// The signed-in player, the profiles of others, and the players' boards.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankStatistics.h"

namespace Quarnel::Api {
struct UserDto {
  RECORD(UserDto);
  FIELD(Text, UniqueId);
  FIELD(Text, Email);
  FIELD(Text, EthAccount);
  FIELD(Text, CountryCode);
  FIELD(Text, TimeZone);
  FIELD(Text, Nickname);
  FIELD(Decimal, Gold, Required);
  FIELD(Decimal, Usd, Required);
  FIELD(std::int32_t, BoosterImproveDamage);
  FIELD(std::int32_t, BoosterMicroStun);
  FIELD(std::int32_t, BoosterSlowdown);
  FIELD(std::int32_t, BoosterTransparentBullets);
  FIELD(std::int32_t, Rating);
  FIELD(List<Text>, LoginMethods, Required);
  FIELD(Text, Region);
};

struct UserGameStatusDto {
  RECORD(UserGameStatusDto);
  FIELD(UserGameStateType, State, Required);
  FIELD(Text, MatchType);
};

struct UserProfileDto {
  RECORD(UserProfileDto);
  FIELD(Text, UniqueId, Required);
  FIELD(Text, Nickname, Required);
  FIELD(bool, Online, Required);
  FIELD(Text, AvatarUrl);
  FIELD(Text, Email);
  FIELD(Optional<std::int32_t>, Tanks);
  FIELD(Optional<std::int32_t>, MaxRating);
  FIELD(Optional<UserGameStatusDto>, GameStatus);
  FIELD(Optional<TankStatisticDto>, Statistics);
};

struct UserStatRowDto {
  RECORD(UserStatRowDto);
  FIELD(std::int32_t, Position);
  FIELD(Text, Nickname, Required);
  FIELD(std::int32_t, Value);
};

struct UserStatsSliceDto {
  RECORD(UserStatsSliceDto);
  FIELD(List<Optional<UserStatRowDto>>, Rows, Required);
  FIELD(Optional<UserStatRowDto>, Me);
  FIELD(std::int32_t, Total);
};

struct UserLeaderboardRowDto {
  RECORD(UserLeaderboardRowDto);
  FIELD(std::int32_t, Position);
  FIELD(Text, UserNickname, Required);
  FIELD(Text, UserUniqueId, Required);
  FIELD(std::int32_t, Rating);
};

struct UserLeaderboardDto {
  RECORD(UserLeaderboardDto);
  FIELD(Optional<UserLeaderboardRowDto>, Pinned);
  FIELD(List<Optional<UserLeaderboardRowDto>>, Rows, Required);
  FIELD(std::int32_t, Total);
};
}  // namespace Quarnel::Api
