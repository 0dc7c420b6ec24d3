// Names, countries, perks, parts and points from which tanks are generated.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct TankNameRecord {
  RECORD;
  Text Country;
  Text CountryCode;
  Text Name;
  Text ShortName;
  Text Type;
  Text Tier;
};

struct CountryInfoDto {
  RECORD;
  Text Country;
  Optional<TankEffect> Effect;
  std::int32_t Chance = 0;
};

struct PerkInfoDto {
  RECORD;
  TankPerkType Type{};
  Optional<TankEffect> Effect;
  std::int32_t Chance = 0;
};

struct TankModelPartsDto {
  RECORD;
  List<std::int32_t> Body;
  List<std::int32_t> Chassis;
  List<std::int32_t> Tower;
  List<std::int32_t> Barrel;
  std::int32_t Colors = 0;
};

struct TankModelPartEffect {
  RECORD;
  Text SourceName;
  List<Optional<TankEffect>> EffectByIndex;
};

struct TankModelEffectConfiguration {
  RECORD;
  Optional<TankModelPartEffect> Body;
  Optional<TankModelPartEffect> Chassis;
  Optional<TankModelPartEffect> Tower;
  Optional<TankModelPartEffect> Barrel;
};

struct TankPartPatchDto {
  RECORD;
  Optional<std::int32_t> PointsUsed;
};

struct TankDistributePointPartDto {
  RECORD;
  Optional<TankStats> StatsPerPoint;
  std::int32_t Limit = 0;
};

struct TankDistributePointResponse {
  RECORD;
  Optional<TankDistributePointPartDto> Body;
  Optional<TankDistributePointPartDto> Chassis;
  Optional<TankDistributePointPartDto> Tower;
  Optional<TankDistributePointPartDto> Barrel;
  std::int32_t Points = 0;
};

struct TankSetUserRequest {
  RECORD;
  Text UserId;
  Text EthAccount;
  Text TankId;
};
}  // namespace Quarnel::Api
