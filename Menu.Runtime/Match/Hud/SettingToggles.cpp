#include "Menu.Runtime/Match/Hud/SettingToggles.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(PropertyBoolToggleBinder, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.PropertyBoolToggleBinder") {
  c.beside<eng::Toggle>();
}
CLASS(GlobalSettingsShowDamageBinder, PropertyBoolToggleBinder,
      "Quarnel.Menu.Scripts.Runtime.Match.GlobalSettingsShowDamageBinder") {}
CLASS(GlobalSettingsShowPlayerNamesBinder, PropertyBoolToggleBinder,
      "Quarnel.Menu.Scripts.Runtime.Match.GlobalSettingsShowPlayerNamesBinder") {}
CLASS(ToggleEvents, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.ToggleEvents") {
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
