// The player's settings. Each is a reactive value: `GlobalSettings::Instance().ShowDamage()`. A change lasts
// beyond the program only after `Save`.
#pragma once
#include <vector>
#include "Common/Settings/IPrefsStorage.h"
#include "Engine/Base/Context.h"
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Menu {
class ISettingsProperty {
 public:
  virtual ~ISettingsProperty() = default;
  virtual const std::string& Key() const = 0;
  virtual void Save(Common::IPrefsStorageMutable& store) const = 0;
  virtual void Load(const Common::IPrefsStorage& store) = 0;  // the default, if the store has no such value
};

template <class T>  // int, float, std::string, or bool, which is stored as 1 or 0
class SettingsProperty final : public eng::Property<T>, public ISettingsProperty {
 public:
  using eng::Property<T>::operator=;
  SettingsProperty(std::string key, T def) : eng::Property<T>(def), Default(std::move(def)), _key(std::move(key)) {}
  const T Default;
  const std::string& Key() const override { return _key; }
  void Save(Common::IPrefsStorageMutable& store) const override;
  void Load(const Common::IPrefsStorage& store) override;

 private:
  const std::string _key;
};

class GlobalSettings {
 public:
  static GlobalSettings& Instance() { return eng::the<GlobalSettings>(); }
  GlobalSettings();

  SettingsProperty<float> SoundVolume{"sound.volume", 1}, MusicVolume{"music.volume", 1};
  SettingsProperty<bool> MusicMute{"music.mute", false}, SoundMute{"sound.mute", false};
  SettingsProperty<bool> ShowPlayerNames{"game.show_player_names", true}, ShowDamage{"game.show_damage", true};
  SettingsProperty<bool> ShowTankEffects{"game_show_tank_effects", false};
  SettingsProperty<bool> AlwaysShowPlayerNames{"game_always_show_player_names", false};  // also under cover
  SettingsProperty<bool> MobileInputRightHand{"mobile_input_right_hand", true};
  SettingsProperty<bool> MobileInputAutoDetect{"mobile_input_auto_detect", true}, MobileInput{"mobile_input", false};
  SettingsProperty<bool> Debug{"debug", false}, DebugConsole{"debug_console", false};

  bool ShowMobileInput() const;  // whether the controls are on the screen; reactive like the settings

  const std::vector<ISettingsProperty*>& AllProperties() const { return _allProperties; }
  void Restore();  // to the stored values, or those of the command line or a link
  void Save();     // all of them

 private:
  const std::vector<ISettingsProperty*> _allProperties;
};
}  // namespace Quarnel::Menu
