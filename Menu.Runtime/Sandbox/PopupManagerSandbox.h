// Toasts by hand: a panel with their settings, which it finds again after a restart.
#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class PopupManagerSandbox : public eng::Component {
  DESCRIBED(PopupManagerSandbox)
 public:
  void ShowPopup();  // without an override a value is that of all toasts
  void ShowPopup(const std::string& message);
  void ShowPopupAt(eng::Widget& widget);  // with its name, and so do those that follow
  void ResetTarget() { Target = nullptr; }

  eng::Ref<eng::Widget> Target;

 protected:
  void created() override;
  void destroyed() override { SaveState(); }

 private:
  void SaveState() const;
  void RestoreState();
  eng::Part<eng::TextField> _messageInputField{this, "message"};
  eng::Part<eng::Toggle> _movingToggle{this, "moving"}, _movingOverrideToggle{this, "moving-override"};
  eng::Part<eng::Toggle> _singleLineToggle{this, "single-line"},
      _singleLineOverrideToggle{this, "single-line-override"};
  eng::Part<eng::Slider> _durationSlider{this, "duration"};
  eng::Part<eng::Toggle> _durationOverrideToggle{this, "duration-override"};
  eng::Part<eng::Label> _seconds{this, "seconds"};
  eng::Part<eng::SceneObject> _targets{this, "targets"};
};
}  // namespace Quarnel::Menu
