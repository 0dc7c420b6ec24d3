// What tanks are made of. Stats are in thousandths: 100000 shows as 100.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct TankStats {
  RECORD(TankStats);
  FIELD(std::int32_t, Speed);
  FIELD(std::int32_t, Armor);
  FIELD(std::int32_t, Ricochet);
  FIELD(std::int32_t, ShootSpeed);
  FIELD(std::int32_t, Damage);
  FIELD(std::int32_t, Luck);
  FIELD(std::int32_t, TimeBonus);
  FIELD(std::int32_t, Resilience);
};
TankStats operator+(const TankStats& a, const TankStats& b);  // stat by stat

struct TankPart {
  RECORD(TankPart);
  FIELD(std::int32_t, PointsUsed);
  FIELD(Optional<TankStats>, StatsPerPoint, Required);
};

struct TankEffect {
  RECORD(TankEffect);
  FIELD(Optional<std::int32_t>, Speed);
  FIELD(Optional<std::int32_t>, Armor);
  FIELD(Optional<std::int32_t>, Ricochet);
  FIELD(Optional<std::int32_t>, ShootSpeed);
  FIELD(Optional<std::int32_t>, Damage);
  FIELD(Optional<std::int32_t>, Luck);
  FIELD(Optional<std::int32_t>, TimeBonus);
  FIELD(Optional<std::int32_t>, MaxSpeed);
  FIELD(Optional<std::int32_t>, MaxArmor);
  FIELD(Optional<std::int32_t>, MaxRicochet);
  FIELD(Optional<std::int32_t>, MaxShootSpeed);
  FIELD(Optional<std::int32_t>, MaxDamage);
  FIELD(Optional<std::int32_t>, MaxLuck);
  FIELD(Optional<std::int32_t>, MaxTimeBonus);
  FIELD(Optional<std::int32_t>, Resilience);
};

struct TankEffectInfo {
  RECORD(TankEffectInfo);
  FIELD(Text, Source, Required);
  FIELD(Optional<TankEffect>, Effect, Required);
};

struct TankImage {
  RECORD(TankImage);
  FIELD(Text, Full, Required);
  FIELD(Text, Trimmed, Required);
  FIELD(Text, Half, Required);
  FIELD(Text, Small, Required);
};

struct TankModel {
  RECORD(TankModel);
  FIELD(std::int32_t, Body);
  FIELD(std::int32_t, Chassis);
  FIELD(std::int32_t, Tower);
  FIELD(std::int32_t, Barrel);
  FIELD(std::int32_t, Color);
  FIELD(std::int32_t, Background);
};

struct TankStar {
  RECORD(TankStar);
  FIELD(std::int32_t, Level);
  FIELD(Decimal, Gold, Required);
};

struct TankStarProduct {
  RECORD(TankStarProduct);
  FIELD(std::int32_t, Level);
  FIELD(Decimal, Gold, Required);
  FIELD(std::int32_t, MinTankLevel);
};

struct TankLevelUpCostDto {
  RECORD(TankLevelUpCostDto);
  FIELD(std::int32_t, Level, Required);
  FIELD(Decimal, Gold, Required);
  FIELD(std::int32_t, Points, Required);
  FIELD(Optional<Decimal>, Deposit);
  FIELD(Optional<Decimal>, Efficiency);
};

struct TankDistributePointsDto {
  RECORD(TankDistributePointsDto);
  FIELD(std::int32_t, Body);
  FIELD(std::int32_t, Chassis);
  FIELD(std::int32_t, Tower);
  FIELD(std::int32_t, Barrel);
};

struct BuyTankStarRequestDto {
  RECORD(BuyTankStarRequestDto);
  FIELD(std::int32_t, Slot, Required);
  FIELD(std::int32_t, Level, Required);
};

struct TankTemplateDto {
  RECORD(TankTemplateDto);
  FIELD(Text, UniqueId);
  FIELD(List<TankPerkType>, Perks);
  FIELD(Text, ImageUrl);
  FIELD(Optional<TankStats>, Stats, Required);
  FIELD(Optional<BoosterType>, Booster);
  FIELD(std::int32_t, Level);
};

PAGE(PageDtoTankStarProduct, TankStarProduct);
}  // namespace Quarnel::Api
