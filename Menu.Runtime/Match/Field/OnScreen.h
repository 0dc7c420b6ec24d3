#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/Layout.h"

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
}  // namespace Quarnel::Menu
