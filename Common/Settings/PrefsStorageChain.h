// Several sources as one: the first that has a key answers, even when its value can't be read as the type that is asked
// for. Those after it are not touched.
#pragma once
#include <memory>
#include <vector>
#include "Common/Settings/IPrefsStorage.h"

namespace Quarnel::Common {
class PrefsStorageChain final : public IPrefsStorage {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  explicit PrefsStorageChain(std::vector<std::unique_ptr<IPrefsStorage>> sources = {}) : sources_(std::move(sources)) {}

  bool HasKey(std::string_view key) const override { return Find(key); }
  std::optional<std::string> GetString(std::string_view key) const override {
    const IPrefsStorage* source = Find(key);
    return source ? source->GetString(key) : std::nullopt;
  }
  std::optional<std::int32_t> GetInt(std::string_view key) const override {
    const IPrefsStorage* source = Find(key);
    return source ? source->GetInt(key) : std::nullopt;
  }
  std::optional<float> GetFloat(std::string_view key) const override {
    const IPrefsStorage* source = Find(key);
    return source ? source->GetFloat(key) : std::nullopt;
  }

 private:
  const IPrefsStorage* Find(std::string_view key) const {
    for (const auto& source : sources_)
      if (source->HasKey(key))
        return source.get();
    return nullptr;
  }
  std::vector<std::unique_ptr<IPrefsStorage>> sources_;
};
}  // namespace Quarnel::Common
