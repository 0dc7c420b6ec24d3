// The settings' page of sounds and of what the battle shows; and the small panel of the top bar.
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"

namespace Quarnel::Menu {
class OptionItem : public eng::Component {  // a switch with its name
  DESCRIBED(OptionItem)
 public:
  // The switch keeps a reference to the setting, not a copy, so the setting must live at least as
  // long as this row.
  void Bind(SettingsProperty<bool>& setting, const std::string& name);

 private:
  eng::Part<eng::Label> label{this, "label"};
  eng::Part<eng::Toggle> value{this, "value"};
};
// Sliders and toggles write into the shared GlobalSettings as soon as they are moved, so a battle
// setting is changed before "Save" is pressed. Save and Cancel only decide whether those changes
// are stored or undone.
class GeneralOptionsView : public eng::Component, public IOptionsController {
  DESCRIBED(GeneralOptionsView)
 protected:
  void created() override;
  void display() override;

 private:
  void Save() override { GlobalSettings::Instance().Save(); }
  void Cancel() override { GlobalSettings::Instance().Restore(); }
  // The page is never lower than 912: a view 700 high gives 912, one 1080 high gives 1080.
  void FillView(eng::Vec2 size) { _page->height = std::max(912.f, size.y); }
  const eng::Template* _optionItemTemplate = nullptr;  // set by the template
  eng::Part<eng::Layout> _page{this, "page"};          // without the developers' switches
  eng::Part<eng::Slider> _music{this, "music"}, _sound{this, "sound"};
  eng::Part<eng::Toggle> _showPlayerNames{this, "names"}, _showDamage{this, "hits"};
  eng::Part<eng::SceneObject> _more{this, "more"}, _itemsRoot{this, "more/options"}, _namesSeen{this, "names-seen"},
      _damageSeen{this, "hits-seen"};
};
class FastOptionsView : public eng::Component {  // stores what was changed when it closes
  DESCRIBED(FastOptionsView)
 protected:
  void created() override;
  void display() override { _soundToggle->on = IsAllOn(); }
  void becameInactive() override { GlobalSettings::Instance().Save(); }

 private:
  eng::Part<eng::Slider> _music{this, "music"}, _sound{this, "sound"};
  // One silent volume is enough for "off": music 0.4 with sound 0 gives false.
  static bool IsAllOn() {
    return GlobalSettings::Instance().MusicVolume() > 0 && GlobalSettings::Instance().SoundVolume() > 0;
  }
  eng::Part<eng::Toggle> _soundToggle{this, "on"};
};

CLASS(OptionItem, eng::Component) {}
CLASS(GeneralOptionsView, eng::Component) { c.field("_optionItemTemplate", &Self::_optionItemTemplate); }
CLASS(FastOptionsView, eng::Component) {}

// Ties a slider and a volume both ways. The setting is a share of the slider's maximum: with a
// maximum of 100, a volume of 0.25 puts the slider at 25, and moving it to 50 stores 0.5. A
// maximum of 0 stores 0 instead of dividing by it. Both lambdas hold references, so slider and
// setting must last as long as the owner.
static void BindVolume(eng::Component& owner, eng::Slider& slider, SettingsProperty<float>& volume) {
  owner.whileAlive().on(volume, [&slider](float now) { slider.setQuietly(now * slider.maximum()); });
  owner.whileAlive().on(
      slider.changed, [&slider, &volume](float now) { volume = slider.maximum() > 0 ? now / slider.maximum() : 0.0f; });
}
static void BindToggle(eng::Component& owner, eng::Toggle& toggle, SettingsProperty<bool>& setting) {
  owner.whileAlive().on(setting, [&toggle](bool now) { toggle.on = now; });  // a page before this one may undo changes
  owner.whileAlive().on(toggle.changed, [&setting](bool now) { setting = now; });
}

void OptionItem::Bind(SettingsProperty<bool>& setting, const std::string& name) {
  label->text = name;
  BindToggle(*this, *value, setting);
}
void GeneralOptionsView::created() {
  auto& settings = GlobalSettings::Instance();
  BindVolume(*this, *_music, settings.MusicVolume);
  BindVolume(*this, *_sound, settings.SoundVolume);
  BindToggle(*this, *_showPlayerNames, settings.ShowPlayerNames);
  BindToggle(*this, *_showDamage, settings.ShowDamage);
  eng::Layout& view = eng::Layout::of(object());
  // The event tells only of later changes, so the present size is applied by hand just after.
  on(view.resized, [this](eng::Vec2 size) { FillView(size); });
  FillView(view.size());
  // Read once, when the page is made; a later change of "debug" does not reach a page that already
  // exists.
  const bool debug = Common::ExtendedPlayerPrefs::GetInt("debug", 0) == 1;
  _more->setActive(debug);
  if (!debug)
    return;
  // These rows show the setting's own key as their name, without translation.
  for (auto* setting : {&settings.Debug, &settings.DebugConsole, &settings.AlwaysShowPlayerNames,
                        &settings.MobileInputAutoDetect, &settings.MobileInput})
    eng::Engine::current()
        .make(*_optionItemTemplate, _itemsRoot.get())
        .get<OptionItem>()
        ->Bind(*setting, setting->Key());
}
void GeneralOptionsView::display() {  // the pictures show what a battle will
  _namesSeen->setActive(GlobalSettings::Instance().ShowPlayerNames());
  _damageSeen->setActive(GlobalSettings::Instance().ShowDamage());
}
void FastOptionsView::created() {
  auto& settings = GlobalSettings::Instance();
  BindVolume(*this, *_music, settings.MusicVolume);
  BindVolume(*this, *_sound, settings.SoundVolume);
  // Moving the music to 0 makes display() turn the toggle off; IsAllOn() is then false as well, so
  // nothing more happens and the sound keeps its volume. A press by the player differs from
  // IsAllOn(): with music 0.4 and sound 0 the toggle is off, and pressing it sets both to 1. The
  // earlier 0.4 is not remembered.
  on(_soundToggle->changed, [&settings](bool on) {
    if (on == IsAllOn())  // it only follows the sliders
      return;
    settings.SoundVolume = on ? 1.0f : 0.0f;
    settings.MusicVolume = on ? 1.0f : 0.0f;
  });
}
}  // namespace Quarnel::Menu
