// Names, countries, perks, parts and points from which tanks are generated.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct TankNameRecord {
  RECORD(TankNameRecord);
  FIELD(Text, Country, Required);
  FIELD(Text, CountryCode, Required);
  FIELD(Text, Name, Required);
  FIELD(Text, ShortName, Required);
  FIELD(Text, Type, Required);
  FIELD(Text, Tier, Required);
};

struct CountryInfoDto {
  RECORD(CountryInfoDto);
  FIELD(Text, Country, Required);
  FIELD(Optional<TankEffect>, Effect);
  FIELD(std::int32_t, Chance, Required);
};

struct PerkInfoDto {
  RECORD(PerkInfoDto);
  FIELD(TankPerkType, Type, Required);
  FIELD(Optional<TankEffect>, Effect);
  FIELD(std::int32_t, Chance, Required);
};

struct TankModelPartsDto {
  RECORD(TankModelPartsDto);
  FIELD(List<std::int32_t>, Body, Required);
  FIELD(List<std::int32_t>, Chassis, Required);
  FIELD(List<std::int32_t>, Tower, Required);
  FIELD(List<std::int32_t>, Barrel, Required);
  FIELD(std::int32_t, Colors);
};

struct TankModelPartEffect {
  RECORD(TankModelPartEffect);
  FIELD(Text, SourceName, Required);
  FIELD(List<Optional<TankEffect>>, EffectByIndex, Required);
};

struct TankModelEffectConfiguration {
  RECORD(TankModelEffectConfiguration);
  FIELD(Optional<TankModelPartEffect>, Body);
  FIELD(Optional<TankModelPartEffect>, Chassis);
  FIELD(Optional<TankModelPartEffect>, Tower);
  FIELD(Optional<TankModelPartEffect>, Barrel);
};

struct TankPartPatchDto {
  RECORD(TankPartPatchDto);
  FIELD(Optional<std::int32_t>, PointsUsed);
};

struct TankDistributePointPartDto {
  RECORD(TankDistributePointPartDto);
  FIELD(Optional<TankStats>, StatsPerPoint, Required);
  FIELD(std::int32_t, Limit);
};

struct TankDistributePointResponse {
  RECORD(TankDistributePointResponse);
  FIELD(Optional<TankDistributePointPartDto>, Body, Required);
  FIELD(Optional<TankDistributePointPartDto>, Chassis, Required);
  FIELD(Optional<TankDistributePointPartDto>, Tower, Required);
  FIELD(Optional<TankDistributePointPartDto>, Barrel, Required);
  FIELD(std::int32_t, Points);
};

struct TankSetUserRequest {
  RECORD(TankSetUserRequest);
  FIELD(Text, UserId);
  FIELD(Text, EthAccount);
  FIELD(Text, TankId, Required);
};
}  // namespace Quarnel::Api
