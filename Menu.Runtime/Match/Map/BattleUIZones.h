// Divides the screen: the square battlefield in the middle, a zone at each side of it.
#pragma once
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
class BattleUIZones : public eng::Component {
  DESCRIBED(BattleUIZones)
 public:
  // The width of one side zone, as a part of the screen's. Screens narrower than 16:9 keep the zones of 16:9, and the
  // battlefield is less high than the screen.
  static float SideShare(eng::Vec2 screen);

 protected:
  void becameActive() override;

 private:
  void Divide() const;
  eng::Part<eng::Layout> leftZone{this, "left"}, gameZone{this, "game"}, rightZone{this, "right"};
};
}  // namespace Quarnel::Menu
