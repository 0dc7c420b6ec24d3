/*
 * Moves the settings between their reactive values and the stored preferences. The constructor
 * lists all settings and restores them at once; after that, Restore and Save walk the same list,
 * and each setting picks the store's call that fits its type. Reading goes through the extended
 * preferences, while writing goes to the plain storage.
 */
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Menu {
template <class T>
void SettingsProperty<T>::Save(Common::IPrefsStorageMutable& store) const {
  if constexpr (std::is_same_v<T, float>)
    store.SetFloat(_key, (*this)());
  else if constexpr (std::is_same_v<T, std::string>)
    store.SetString(_key, (*this)());
  else
    store.SetInt(_key, (*this)());
}
template <class T>
void SettingsProperty<T>::Load(const Common::IPrefsStorage& store) {
  // A bool is kept as a number, and any stored number other than 1 reads as false.
  if constexpr (std::is_same_v<T, float>)
    *this = store.GetFloat(_key, Default);
  else if constexpr (std::is_same_v<T, std::string>)
    *this = store.GetString(_key, Default);
  else if constexpr (std::is_same_v<T, bool>)
    *this = store.GetInt(_key, Default) == 1;
  else
    *this = store.GetInt(_key, Default);
}
// The bodies of Save and Load are in this source, so each type used for a setting must be
// instantiated here, or linking fails.
template class SettingsProperty<int>;
template class SettingsProperty<float>;
template class SettingsProperty<std::string>;
template class SettingsProperty<bool>;

// A setting missing from this list would be neither restored nor saved.
GlobalSettings::GlobalSettings()
    : _allProperties{&SoundVolume,
                     &MusicVolume,
                     &MusicMute,
                     &SoundMute,
                     &ShowPlayerNames,
                     &ShowDamage,
                     &ShowTankEffects,
                     &AlwaysShowPlayerNames,
                     &MobileInputRightHand,
                     &MobileInputAutoDetect,
                     &MobileInput,
                     &Debug,
                     &DebugConsole} {
  Restore();
}
bool GlobalSettings::ShowMobileInput() const {
  // Read even when detection decides, so that a reactive reader follows both settings in either
  // case.
  const bool chosen = MobileInput();
  return MobileInputAutoDetect() ? eng::the<eng::ApplicationServices>().isMobile() : chosen;
}
void GlobalSettings::Restore() {
  for (ISettingsProperty* property : _allProperties)
    property->Load(Common::ExtendedPlayerPrefs::PrefsStorage());
}
void GlobalSettings::Save() {
  Common::PlayerPrefsStorageImpl store;
  for (const ISettingsProperty* property : _allProperties)
    property->Save(store);
  // Once, after all values have been set.
  store.Save();
}
}  // namespace Quarnel::Menu
