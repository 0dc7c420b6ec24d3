// Where settings come from. ExtendedPlayerPrefs puts these sources in their order.
#pragma once
#include <map>
#include <memory>
#include <vector>
#include "Common/Settings/IPrefsStorage.h"
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Common {
// Settings that are all texts, loaded when the first of them is asked for.
class StringDictPrefsStorageBase : public IPrefsStorage {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  bool HasKey(std::string_view key) const override { return Find(key); }
  std::optional<std::string> GetString(std::string_view key) const override;
  std::optional<std::int32_t> GetInt(std::string_view key) const override;  // "-5", blanks around it allowed
  std::optional<float> GetFloat(std::string_view key) const override;       // also "1,000.5", "5-", "(5)" and "1e3"

  void Init() const;
  std::size_t Count() const { return Dict.size(); }  // of the entries that are loaded by now

 protected:
  virtual void OnInit() const {}
  mutable std::map<std::string, std::string, std::less<>> Dict;

 private:
  const std::string* Find(std::string_view key) const;
  mutable bool _init = false;
};

// A built-in text resource with one setting a line: a key, a colon, a value. The value may hold colons; keys become
// lower-case; of two equal keys the later counts. Without the resource it is empty.
class FilePrefsStorage final : public StringDictPrefsStorageBase {
 public:
  explicit FilePrefsStorage(std::string resourcePath) : ResourcePath(std::move(resourcePath)) {}
  const std::string ResourcePath;

 protected:
  void OnInit() const override;
};

// The settings in the query of an address: what follows its first "?", as it stands, without decoding.
class QueryPrefsImpl final : public StringDictPrefsStorageBase {
 public:
  explicit QueryPrefsImpl(std::string_view url) { ParseUrl(url); }
  void ParseUrl(std::string_view url);  // adds to the entries
};

// The settings in the address that started the program; each later link replaces them all. Anybody can make a player
// open a link, so it answers only for how the game looks, sounds and is steered, and never for where the player, the
// tokens or a click lead.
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

// Several sources as one: the first that has a key answers, even when its value can't be read as the type that is asked
// for. Those after it are not touched.
class PrefsStorageChain final : public IPrefsStorage {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  explicit PrefsStorageChain(std::vector<std::unique_ptr<IPrefsStorage>> sources = {}) : _sources(std::move(sources)) {}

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
    for (const auto& source : _sources)
      if (source->HasKey(key))
        return source.get();
    return nullptr;
  }
  std::vector<std::unique_ptr<IPrefsStorage>> _sources;
};
}  // namespace Quarnel::Common
