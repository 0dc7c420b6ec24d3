// A source of settings. Keys are compared exactly.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Quarnel::Common {
// The getters with a default build on the virtual ones. An override hides them by name, so derived
// classes bring them back with `using`.
class IPrefsStorage {
 public:
  virtual ~IPrefsStorage() = default;
  // Speaks of the key alone: it can be true where GetInt gives nothing.
  virtual bool HasKey(std::string_view key) const = 0;

  // Nothing without the key, and for a value that isn't of this type.
  virtual std::optional<std::string> GetString(std::string_view key) const = 0;
  virtual std::optional<std::int32_t> GetInt(std::string_view key) const = 0;
  virtual std::optional<float> GetFloat(std::string_view key) const = 0;

  // The default replaces a missing key and an unreadable value alike; a caller who must tell them
  // apart also asks HasKey.
  std::string GetString(std::string_view key, std::string def) const { return GetString(key).value_or(std::move(def)); }
  std::int32_t GetInt(std::string_view key, std::int32_t def) const { return GetInt(key).value_or(def); }
  float GetFloat(std::string_view key, float def) const { return GetFloat(key).value_or(def); }
};

// Adds writing. Through a plain IPrefsStorage nothing can be changed.
class IPrefsStorageMutable : public IPrefsStorage {
 public:
  virtual void SetString(std::string_view key, std::string value) = 0;
  virtual void SetInt(std::string_view key, std::int32_t value) = 0;
  virtual void SetFloat(std::string_view key, float value) = 0;
  virtual void DeleteKey(std::string_view key) = 0;
  virtual void DeleteAll() = 0;
  virtual void Save() = 0;
};
}  // namespace Quarnel::Common
