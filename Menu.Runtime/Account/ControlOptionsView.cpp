// The settings' page of controls: the keys, or where the controls are on the screen, the hand that fires.
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"

namespace Quarnel::Menu {
// Keeps no choice of its own: a click writes the shared setting, and display() reads it back, so
// that exactly one hand is marked.
class MobileControlOptions : public eng::Component {
  DESCRIBED(MobileControlOptions)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Part<eng::Button> _leftHand{this, "left-hand"}, _rightHand{this, "right-hand"};
  eng::Part<eng::SceneObject> _leftHandOutline{this, "left-hand/chosen"}, _rightHandOutline{this, "right-hand/chosen"};
};

// Shows either the keys or the choice of the hand, never both, and passes saving and cancelling on
// to the shared settings.
class ControlOptionsView : public eng::Component, public IOptionsController {  // the keys keep their changes themselves
  DESCRIBED(ControlOptionsView)
 protected:
  void display() override;

 private:
  void Save() override { GlobalSettings::Instance().Save(); }
  // A click has already changed the setting by then, so leaving the page without saving has to put
  // the old values back.
  void Cancel() override { GlobalSettings::Instance().Restore(); }
  eng::Part<eng::SceneObject> _keyboardMappingRebindView{this, "keys"}, _mobileControlOptions{this, "hands"};
};

CLASS(MobileControlOptions, eng::Component) {}
CLASS(ControlOptionsView, eng::Component) {}

void MobileControlOptions::created() {
  on(_leftHand->click, [] { GlobalSettings::Instance().MobileInputRightHand = false; });
  on(_rightHand->click, [] { GlobalSettings::Instance().MobileInputRightHand = true; });
}
void MobileControlOptions::display() {
  const bool right = GlobalSettings::Instance().MobileInputRightHand();
  _leftHand->selected = !right;
  _rightHand->selected = right;
  _leftHandOutline->setActive(!right);
  _rightHandOutline->setActive(right);
}
void ControlOptionsView::display() {
  // Decided by the setting for on-screen controls, not by the kind of device.
  const bool onScreen = GlobalSettings::Instance().ShowMobileInput();
  _mobileControlOptions->setActive(onScreen);
  _keyboardMappingRebindView->setActive(!onScreen);
}
}  // namespace Quarnel::Menu
