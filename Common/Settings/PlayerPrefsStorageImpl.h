// The engine's stored preferences.
#pragma once
#include "Common/Settings/IPrefsStorage.h"

namespace Quarnel::Common {
// It has no fields, so what one object changes the others see at once.
class PlayerPrefsStorageImpl final : public IPrefsStorageMutable {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  bool HasKey(std::string_view key) const override;
  std::optional<std::string> GetString(std::string_view key) const override;
  std::optional<std::int32_t> GetInt(std::string_view key) const override;
  std::optional<float> GetFloat(std::string_view key) const override;
  // ExtendedPlayerPrefs shows a value set here only if neither the command line nor the starting
  // address has the key.
  void SetString(std::string_view key, std::string value) override;
  void SetInt(std::string_view key, std::int32_t value) override;
  void SetFloat(std::string_view key, float value) override;
  // Afterwards a chain with this source asks the later ones for the key.
  void DeleteKey(std::string_view key) override;
  void DeleteAll() override;
  void Save() override;
};
}  // namespace Quarnel::Common
