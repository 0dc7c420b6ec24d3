#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
class ResetRotation : public eng::Component {  // keeps its object upright, whatever its parents do
  DESCRIBED(ResetRotation)
 protected:
  void lateUpdate() override { object().setWorldAngle(0); }
};

CLASS(ResetRotation, eng::Component) {}
}  // namespace Quarnel::Menu
