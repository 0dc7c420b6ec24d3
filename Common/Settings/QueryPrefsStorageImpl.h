// The settings in the address that started the program; each later link replaces them all. Whoever makes a player open
// a link must not send the player or the player's tokens elsewhere, so links never answer for the sign-in, the backend's
// address, a direct connection to a match server and the page that gives codes.
#pragma once
#include "Common/Settings/QueryPrefsImpl.h"
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Common {
class QueryPrefsStorageImpl final : public IPrefsStorage {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  QueryPrefsStorageImpl();
  void Parse(std::string_view url) { _current = QueryPrefsImpl(url); }

  bool HasKey(std::string_view key) const override { return IsAllowed(key) && _current.HasKey(key); }
  std::optional<std::string> GetString(std::string_view key) const override {
    return IsAllowed(key) ? _current.GetString(key) : std::nullopt;
  }
  std::optional<std::int32_t> GetInt(std::string_view key) const override {
    return IsAllowed(key) ? _current.GetInt(key) : std::nullopt;
  }
  std::optional<float> GetFloat(std::string_view key) const override {
    return IsAllowed(key) ? _current.GetFloat(key) : std::nullopt;
  }

 private:
  static bool IsAllowed(std::string_view key);
  QueryPrefsImpl _current{""};
  eng::Subscriptions _links;
};
}  // namespace Quarnel::Common
