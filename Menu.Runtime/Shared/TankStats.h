// The parts of a tank, and its stats, of which each part carries two.
#pragma once
#include "Api/Records/Tank.h"

namespace Quarnel::Menu {
enum class TankPartType : std::int32_t { Body, Chassis, Tower, Barrel };
constexpr const char* names(TankPartType) { return "body chassis tower barrel"; }
enum class TankStatType : std::int32_t { Speed, Armor, Ricochet, ShootSpeed, Damage, Luck, TimeBonus, Resilience };
constexpr const char* names(TankStatType) {
  return "speed armor ricochet shoot-speed damage luck time-bonus resilience";
}

const Api::Optional<Api::TankPart>& GetTankPart(const Api::TankDto& tank, TankPartType tankPart);
TankStatType GetStatTypeByIndex(TankPartType tankPart, int index);  // 0 is the first of the two
std::int32_t GetStatValue(const Api::TankStats& stats, TankStatType type);
}  // namespace Quarnel::Menu
