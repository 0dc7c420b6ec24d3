#pragma once
#include <vector>
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class TankTrackRender : public eng::Component {  // where a tank's tracks touch the ground
  DESCRIBED(TankTrackRender)
 public:
  eng::Vec2 trackSize{1, 1};  // of one mark, as a part of its picture's size; both set by the template
  std::vector<eng::Ref<eng::SceneObject>> tracks;
};
}  // namespace Quarnel::Menu
