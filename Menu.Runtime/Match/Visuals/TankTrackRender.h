#pragma once
#include <vector>
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class TankTrackRender : public eng::Component {  // where a tank's tracks touch the ground
  DESCRIBED(TankTrackRender)
 public:
  std::vector<eng::Ref<eng::SceneObject>> tracks;  // set by the template
};
}  // namespace Quarnel::Menu
