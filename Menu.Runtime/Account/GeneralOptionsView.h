// The settings' page of sounds and of what the battle shows; and the small panel of the top bar.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"

namespace Quarnel::Menu {
class OptionItem : public eng::Component {  // a switch with its name
  DESCRIBED(OptionItem)
 public:
  void Bind(SettingsProperty<bool>& setting, const std::string& name);

 private:
  eng::Part<eng::Label> label{this, "label"};
  eng::Part<eng::Toggle> value{this, "value"};
};
class GeneralOptionsView : public eng::Component, public IOptionsController {
  DESCRIBED(GeneralOptionsView)
 protected:
  void created() override;
  void display() override;

 private:
  void Save() override { GlobalSettings::Instance().Save(); }
  void Cancel() override { GlobalSettings::Instance().Restore(); }
  const eng::Template* _optionItemTemplate = nullptr;  // set by the template
  eng::Part<eng::Slider> _music{this, "music"}, _sound{this, "sound"};
  eng::Part<eng::Toggle> _showPlayerNames{this, "names"}, _showDamage{this, "hits"};
  eng::Part<eng::SceneObject> _itemsRoot{this, "more"}, _namesSeen{this, "names-seen"}, _damageSeen{this, "hits-seen"};
};
class FastOptionsView : public eng::Component {  // stores what was changed when it closes
  DESCRIBED(FastOptionsView)
 protected:
  void created() override;
  void becameInactive() override { GlobalSettings::Instance().Save(); }

 private:
  eng::Part<eng::Slider> _music{this, "music"}, _sound{this, "sound"};
  eng::Part<eng::Toggle> _soundToggle{this, "on"};
};
}  // namespace Quarnel::Menu
