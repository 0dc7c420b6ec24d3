// How tanks have fought, and the board of the best.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankLeaderboardRowDto {
  RECORD(TankLeaderboardRowDto);
  FIELD(std::int32_t, Position);
  FIELD(Text, UserNickname, Required);
  FIELD(Text, UserUniqueId, Required);
  FIELD(Text, TankName, Required);
  FIELD(Text, TankShortName, Required);
  FIELD(Text, TankUniqueId, Required);
  FIELD(std::int32_t, Rating);
  FIELD(std::int32_t, Rank);
};

struct TankLeaderboardDto {
  RECORD(TankLeaderboardDto);
  FIELD(List<Optional<TankLeaderboardRowDto>>, Pinned, Required);
  FIELD(List<Optional<TankLeaderboardRowDto>>, Rows, Required);
  FIELD(std::int32_t, Total);
};

struct TankStatisticDto {
  RECORD(TankStatisticDto);
  FIELD(std::int32_t, Battles);
  FIELD(std::int32_t, Win);
  FIELD(std::int32_t, Lose);
  FIELD(std::int32_t, DamageProduced);
  FIELD(std::int32_t, Kill);
  FIELD(std::int32_t, Death);
  FIELD(std::int32_t, Bonus);
  FIELD(std::int32_t, DamageReceived);
};
}  // namespace Quarnel::Api
