// Toggles of the battle that change a setting of the player at once.
#pragma once
#include "Engine/Ui/Toggle.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
class PropertyBoolToggleBinder : public eng::Component {  // beside a toggle, which shows the property and changes it
  DESCRIBED(PropertyBoolToggleBinder)
 protected:
  virtual eng::Property<bool>& Property() = 0;
  virtual void OnChange(bool) {}  // by the player
  void created() override;
  void display() override;
};

class GlobalSettingsShowDamageBinder : public PropertyBoolToggleBinder {
  DESCRIBED(GlobalSettingsShowDamageBinder)
  eng::Property<bool>& Property() override { return GlobalSettings::Instance().ShowDamage; }
  void OnChange(bool) override { GlobalSettings::Instance().Save(); }
};
class GlobalSettingsShowPlayerNamesBinder : public PropertyBoolToggleBinder {
  DESCRIBED(GlobalSettingsShowPlayerNamesBinder)
  eng::Property<bool>& Property() override { return GlobalSettings::Instance().ShowPlayerNames; }
  void OnChange(bool) override { GlobalSettings::Instance().Save(); }
};

class ToggleEvents : public eng::Component {  // beside a toggle: tells others in the template what it shows
  DESCRIBED(ToggleEvents)
 public:
  eng::Event<bool> IsOn, IsOnReversed;  // whenever it is seen: at first, and after each change
 protected:
  void display() override;
};
}  // namespace Quarnel::Menu
