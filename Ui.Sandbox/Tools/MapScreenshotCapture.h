#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class MapScreenshotCapture : public eng::Component {  // writes the map without tanks and tracks to Screenshots/
  DESCRIBED(MapScreenshotCapture)
 public:
  void TakeMapScreenshot();
};
}  // namespace Quarnel::Menu
