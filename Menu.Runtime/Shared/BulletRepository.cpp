/*
 * Looks up the name and icon of a booster's bullet in two parallel lists that are described as
 * asset fields.
 */
#include "Menu.Runtime/Shared/BulletRepository.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(BulletRepository) { c.field("names", &Self::names).field("icons", &Self::icons); }
std::optional<BulletInfo> BulletRepository::GetBulletByType(Api::BoosterType type) const {
  // A type before ImproveDamage wraps to a huge index, so the check below rejects it too.
  const auto index =
      static_cast<std::size_t>(static_cast<int>(type) - static_cast<int>(Api::BoosterType::ImproveDamage));
  if (index >= names.size() || index >= icons.size())
    return {};
  return BulletInfo{names[index], type, icons[index]};
}
}  // namespace Quarnel::Menu
