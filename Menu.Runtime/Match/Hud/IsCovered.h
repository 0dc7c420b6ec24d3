#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
// Whether a window, a screen or the loader lies over the battle. Keys are meant for that then, and not for the tank.
inline bool IsCovered(const eng::Component& partOfBattle) {
  const auto found = eng::the<eng::Canvases>().under(eng::the<eng::Screen>().size() * 0.5f);
  return !found.empty() && found.front()->canvas() != eng::Layout::of(partOfBattle.object()).canvas();
}
}  // namespace Quarnel::Menu
