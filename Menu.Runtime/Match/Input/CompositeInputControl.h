// Several controls as one: an action is held when it is held on any that is enabled.
#pragma once
#include <memory>
#include <vector>
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class CompositeInputControl : public InputControlBase {
  DESCRIBED(CompositeInputControl)
 public:
  bool IsActive(GameAction action) override;
  void AddInputControl(InputControlBase& control);
  void RemoveInputControl(const InputControlBase& control);

 protected:
  void created() override;

 private:
  struct Child {
    eng::Ref<InputControlBase> control;
    std::unique_ptr<eng::Subscriptions> subscriptions;
  };
  std::vector<eng::Ref<InputControlBase>> _inputControls;  // set by the template
  std::vector<Child> _activatedInputControls;
};
}  // namespace Quarnel::Menu
