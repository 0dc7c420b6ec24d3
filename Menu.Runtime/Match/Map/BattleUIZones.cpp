/*
 * Splits the screen's width into three zones through their anchors, on activation and again at
 * each resize.
 */
#include "Menu.Runtime/Match/Map/BattleUIZones.h"
#include <algorithm>
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(BattleUIZones, eng::Component) {}
float BattleUIZones::SideShare(eng::Vec2 screen) {
  constexpr float kNarrowest = 16.f / 9;
  // A height of 0 gives a ratio of 1, which is then raised to the narrowest.
  const float ratio = std::max(kNarrowest, screen.y > 0 ? screen.x / screen.y : 1);
  // The square takes 1 / ratio of the width and each side half of the rest: at 16:9, 0.778 / 2 /
  // 1.778 = 0.219.
  return (ratio - 1) / 2 / ratio;
}
void BattleUIZones::becameActive() {
  on(eng::the<eng::Screen>().resized, [this] { Divide(); });
  Divide();
}
void BattleUIZones::Divide() const {
  const float side = SideShare(eng::the<eng::Screen>().size());
  const auto span = [](const eng::Ref<eng::Layout>& zone, float from, float to) {
    zone->setAnchorMin({from, 0});
    zone->setAnchorMax({to, 1});
    zone->setOffsetMin({});
    zone->setOffsetMax({});
  };
  span(leftZone, 0, side);
  span(gameZone, side, 1 - side);
  span(rightZone, 1 - side, 1);
}
}  // namespace Quarnel::Menu
