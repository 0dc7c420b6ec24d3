#include "Menu.Runtime/Account/ControlOptionsView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(MobileControlOptions, eng::Component) {}
CLASS(ControlOptionsView, eng::Component) {}

void MobileControlOptions::created() {
  on(_leftHand->click, [] { SelectHand(false); });
  on(_rightHand->click, [] { SelectHand(true); });
}
void MobileControlOptions::display() {
  const bool right = GlobalSettings::Instance().MobileInputRightHand();
  _leftHand->selected = !right;
  _rightHand->selected = right;
  _leftHandOutline->setActive(!right);
  _rightHandOutline->setActive(right);
}
void ControlOptionsView::display() {
  const bool onScreen = GlobalSettings::Instance().ShowMobileInput();
  _mobileControlOptions->setActive(onScreen);
  _keyboardMappingRebindView->setActive(!onScreen);
}
}  // namespace Quarnel::Menu
