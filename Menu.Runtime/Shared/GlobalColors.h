// Fixed colours of the game. Screens take those of the theme instead, by their names.
#pragma once
#include "Engine/Base/Colour.h"

namespace Quarnel::Menu {
struct GlobalColors {
  static constexpr eng::Colour TransparentWhite{255, 255, 255, 0};
  static constexpr eng::Colour BackgroundGray{38, 38, 38}, SelectedGray{60, 60, 60}, UnselectedGray{51, 51, 51};
  static constexpr eng::Colour AccentGreen{55, 221, 112}, AccentRed{255, 97, 97};
  static constexpr eng::Colour Rare{245, 168, 67}, Common{69, 168, 73};
  static constexpr eng::Colour Legendary{16, 16, 16}, LegendaryText{255, 175, 18};
  static constexpr eng::Colour PlayerBackground{37, 37, 37};
  static constexpr eng::Colour EnemyPlayerBackground{46, 18, 18}, EnemyPlayerName{255, 64, 64};
};
}  // namespace Quarnel::Menu
