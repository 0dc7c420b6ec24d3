#include "Menu.Runtime/Match/Hud/SettingToggles.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(PropertyBoolToggleBinder, eng::Component) { c.beside<eng::Toggle>(); }
CLASS(GlobalSettingsShowDamageBinder, PropertyBoolToggleBinder) {}
CLASS(GlobalSettingsShowPlayerNamesBinder, PropertyBoolToggleBinder) {}
CLASS(ToggleEvents, eng::Component) {
  c.beside<eng::Toggle>().field("IsOn", &Self::IsOn).field("IsOnReversed", &Self::IsOnReversed);
}

void PropertyBoolToggleBinder::created() {
  on(get<eng::Toggle>()->changed, [this](bool isOn) {
    if (Property()() == isOn)
      return;
    Property() = isOn;
    OnChange(isOn);
  });
}
void PropertyBoolToggleBinder::display() { get<eng::Toggle>()->on = Property()(); }

void ToggleEvents::display() {
  const bool isOn = get<eng::Toggle>()->on();
  IsOn(isOn);
  IsOnReversed(!isOn);
}
}  // namespace Quarnel::Menu
