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

// How a tank has fought, which the backend knows under several names. Where `Count` is optional, only some may be told.
#define TANK_STATISTIC(Name, Count) \
  struct Name {                     \
    RECORD;                         \
    Count Battles{};                \
    Count Win{};                    \
    Count Lose{};                   \
    Count DamageProduced{};         \
    Count Kill{};                   \
    Count Death{};                  \
    Count Bonus{};                  \
    Count DamageReceived{};         \
  }
#define TANK_STATISTIC_FIELDS(R) \
  FIELDS(R) {                    \
    FIELD(Battles);              \
    FIELD(Win);                  \
    FIELD(Lose);                 \
    FIELD(DamageProduced);       \
    FIELD(Kill);                 \
    FIELD(Death);                \
    FIELD(Bonus);                \
    FIELD(DamageReceived);       \
  }
TANK_STATISTIC(TankStatisticDto, std::int32_t);
}  // namespace Quarnel::Api
