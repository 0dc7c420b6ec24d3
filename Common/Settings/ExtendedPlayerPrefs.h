// The settings of the program, from the first of these sources that has the key: the command line (--key=value), the
// address that started the program, the stored preferences, and the built-in texts "config.ini", "env" and "config".
//
//   if (ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) == 1)
#pragma once
#include "Common/Settings/SettingSources.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
class ExtendedPlayerPrefs {
 public:
  ExtendedPlayerPrefs();
  static const IPrefsStorage& PrefsStorage() { return eng::the<ExtendedPlayerPrefs>()._chain; }

  static bool HasKey(std::string_view key) { return PrefsStorage().HasKey(key); }
  static std::optional<std::string> GetString(std::string_view key) { return PrefsStorage().GetString(key); }
  static std::string GetString(std::string_view key, std::string def) {
    return PrefsStorage().GetString(key, std::move(def));
  }
  static std::int32_t GetInt(std::string_view key, std::int32_t def) { return PrefsStorage().GetInt(key, def); }
  static float GetFloat(std::string_view key, float def) { return PrefsStorage().GetFloat(key, def); }

 private:
  PrefsStorageChain _chain;
};
}  // namespace Quarnel::Common
