// The parts of tanks. Stats are in thousandths: 100000 shows as 100.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankStats {
  RECORD;
  std::int32_t Speed = 0;
  std::int32_t Armor = 0;
  std::int32_t Ricochet = 0;
  std::int32_t ShootSpeed = 0;
  std::int32_t Damage = 0;
  std::int32_t Luck = 0;
  std::int32_t TimeBonus = 0;
  std::int32_t Resilience = 0;
};
TankStats operator+(const TankStats& a, const TankStats& b);  // stat by stat

struct TankPart {
  RECORD;
  std::int32_t PointsUsed = 0;
  Optional<TankStats> StatsPerPoint;
};

struct TankEffect {
  RECORD;
  Optional<std::int32_t> Speed;
  Optional<std::int32_t> Armor;
  Optional<std::int32_t> Ricochet;
  Optional<std::int32_t> ShootSpeed;
  Optional<std::int32_t> Damage;
  Optional<std::int32_t> Luck;
  Optional<std::int32_t> TimeBonus;
  Optional<std::int32_t> MaxSpeed;
  Optional<std::int32_t> MaxArmor;
  Optional<std::int32_t> MaxRicochet;
  Optional<std::int32_t> MaxShootSpeed;
  Optional<std::int32_t> MaxDamage;
  Optional<std::int32_t> MaxLuck;
  Optional<std::int32_t> MaxTimeBonus;
  Optional<std::int32_t> Resilience;
};

struct TankEffectInfo {
  RECORD;
  Text Source;
  Optional<TankEffect> Effect;
};

struct TankImage {
  RECORD;
  Text Full;
  Text Trimmed;
  Text Half;
  Text Small;
};

struct TankModel {
  RECORD;
  std::int32_t Body = 0;
  std::int32_t Chassis = 0;
  std::int32_t Tower = 0;
  std::int32_t Barrel = 0;
  std::int32_t Color = 0;
  std::int32_t Background = 0;
};

struct TankStar {
  RECORD;
  std::int32_t Level = 0;
  Decimal Gold;
};

struct TankStarProduct {
  RECORD;
  std::int32_t Level = 0;
  Decimal Gold;
  std::int32_t MinTankLevel = 0;
};

struct TankLevelUpCostDto {
  RECORD;
  std::int32_t Level = 0;
  Decimal Gold;
  std::int32_t Points = 0;
  Optional<Decimal> Deposit;
  Optional<Decimal> Efficiency;
};

struct TankDistributePointsDto {
  RECORD;
  std::int32_t Body = 0;
  std::int32_t Chassis = 0;
  std::int32_t Tower = 0;
  std::int32_t Barrel = 0;
};

struct BuyTankStarRequestDto {
  RECORD;
  std::int32_t Slot = 0;
  std::int32_t Level = 0;
};

struct TankTemplateDto {
  RECORD;
  Text UniqueId;
  List<TankPerkType> Perks;
  Text ImageUrl;
  Optional<TankStats> Stats;
  Optional<BoosterType> Booster;
  std::int32_t Level = 0;
};

PAGE(PageDtoTankStarProduct, TankStarProduct);
}  // namespace Quarnel::Api
