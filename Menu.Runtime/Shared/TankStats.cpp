/*
 * Reaches the parts and stats of a tank through tables of member pointers, indexed by the enum
 * values. A caller goes from a part to one of its two stat types, and from there to the number:
 * Tower with index 1 gives Damage, which reads kStats[4].
 */
#include "Menu.Runtime/Shared/TankStats.h"
#include <stdexcept>

namespace Quarnel::Menu {
using enum TankStatType;

struct Part {
  Api::Optional<Api::TankPart> Api::TankDto::* part;
  TankStatType first, second;
};
// Rows follow the order of TankPartType.
static constexpr Part kParts[] = {{&Api::TankDto::PartBody, Armor, Resilience},
                                  {&Api::TankDto::PartChassis, Speed, TimeBonus},
                                  {&Api::TankDto::PartTower, Ricochet, Damage},
                                  {&Api::TankDto::PartBarrel, ShootSpeed, Luck}};
// Follows the order of TankStatType; a change in one needs the same change in the other.
static constexpr std::int32_t Api::TankStats::* kStats[] = {
    &Api::TankStats::Speed,  &Api::TankStats::Armor, &Api::TankStats::Ricochet,  &Api::TankStats::ShootSpeed,
    &Api::TankStats::Damage, &Api::TankStats::Luck,  &Api::TankStats::TimeBonus, &Api::TankStats::Resilience};

// The reference points into tank, which must outlive it.
const Api::Optional<Api::TankPart>& GetTankPart(const Api::TankDto& tank, TankPartType tankPart) {
  const auto index = static_cast<std::size_t>(tankPart);
  return index < std::size(kParts) ? tank.*kParts[index].part : throw std::out_of_range("tankPartType");
}
TankStatType GetStatTypeByIndex(TankPartType tankPart, int index) {
  const auto part = static_cast<std::size_t>(tankPart);
  return part >= std::size(kParts) ? Armor : index == 0 ? kParts[part].first : kParts[part].second;
}
std::int32_t GetStatValue(const Api::TankStats& stats, TankStatType type) {
  // A negative type becomes a huge index here, so one comparison covers both ends.
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(kStats) ? stats.*kStats[index] : 0;
}
}  // namespace Quarnel::Menu
