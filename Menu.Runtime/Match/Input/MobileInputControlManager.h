#pragma once
#include "Menu.Runtime/Match/Input/CompositeInputControl.h"

namespace Quarnel::Menu {
// The controls on the screen, of which there is a set for each hand.
class MobileInputControlManager : public CompositeInputControl {
  DESCRIBED(MobileInputControlManager)
 protected:
  void created() override;
  void becameActive() override;
  void becameInactive() override;

 private:
  std::vector<eng::Ref<eng::SceneObject>> _leftHandObjects, _rightHandObjects;  // set by the template
};
}  // namespace Quarnel::Menu
