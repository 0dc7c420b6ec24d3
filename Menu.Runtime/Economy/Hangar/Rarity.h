#pragma once
#include <algorithm>
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
// Shows the notches and the name of a tank's rarity.
inline void ShowRarity(eng::Image& notches, eng::Label& name, int rarity) {
  notches.picture = "rarity-" + RarityName(rarity);
  name.term = fmt::format("rarity_{}_title", std::clamp(rarity, 0, 2));
  name.colour = eng::themed(RarityName(rarity));
}
}  // namespace Quarnel::Menu
