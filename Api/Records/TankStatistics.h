// How tanks have fought, and the board of the best.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankLeaderboardRowDto {
  RECORD;
  std::int32_t Position = 0;
  Text UserNickname;
  Text UserUniqueId;
  Text TankName;
  Text TankShortName;
  Text TankUniqueId;
  std::int32_t Rating = 0;
  std::int32_t Rank = 0;
};

struct TankLeaderboardDto {
  RECORD;
  List<Optional<TankLeaderboardRowDto>> Pinned;
  List<Optional<TankLeaderboardRowDto>> Rows;
  std::int32_t Total = 0;
};

struct TankStatisticDto {
  RECORD;
  std::int32_t Battles = 0;
  std::int32_t Win = 0;
  std::int32_t Lose = 0;
  std::int32_t DamageProduced = 0;
  std::int32_t Kill = 0;
  std::int32_t Death = 0;
  std::int32_t Bonus = 0;
  std::int32_t DamageReceived = 0;
};
}  // namespace Quarnel::Api
