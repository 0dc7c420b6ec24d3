#pragma once
#include <algorithm>
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Menu.Runtime/Match/Map/BattleUIZones.h"

namespace Quarnel::Menu {
inline constexpr float kUsualPixelsPerUnit = 16.875f;  // of a map with 64 x 64 cells, for which all pictures are drawn

// Puts something of the interface where a place of the world is seen. False: that can't be said, and it stays.
inline bool PlaceOnScreen(eng::Layout& mark, eng::Camera& camera, const eng::Vec3& world, eng::Vec2 offset = {}) {
  const eng::Layout* parent = mark.parent();
  const auto at = parent ? parent->fromScreen(camera.toScreen(world)) : std::nullopt;
  if (at && (*at + offset - mark.localPosition()).length() > 0.01f)  // else nothing has to be laid out anew
    mark.setLocalPosition(*at + offset);
  return at.has_value();
}
// How far to the side something of that width, centred on a place of the world, has to stand so that the zones at the
// screen's sides don't cover it. The width and the answer are in units of the interface.
inline float ShiftIntoField(eng::Camera& camera, const eng::Vec3& world, float width) {
  const auto& screen = eng::the<eng::Screen>();
  const float side = BattleUIZones::SideShare(screen.size()) * screen.size().x, half = width / 2 * screen.scale();
  const float at = camera.toScreen(world).x;
  return (std::max(side + half, std::min(at, screen.size().x - side - half)) - at) / screen.scale();
}
}  // namespace Quarnel::Menu
