// Settings that are all texts, loaded when the first of them is asked for.
#pragma once
#include <map>
#include "Common/Settings/IPrefsStorage.h"

namespace Quarnel::Common {
class StringDictPrefsStorageBase : public IPrefsStorage {
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  bool HasKey(std::string_view key) const override { return Find(key); }
  std::optional<std::string> GetString(std::string_view key) const override;
  std::optional<std::int32_t> GetInt(std::string_view key) const override;  // "-5", blanks around it allowed
  std::optional<float> GetFloat(std::string_view key) const override;       // also "1,000.5", "5-", "(5)" and "1e3"

  void Init() const;
  std::size_t Count() const { return Dict.size(); }  // of what is loaded by now

 protected:
  virtual void OnInit() const {}
  mutable std::map<std::string, std::string, std::less<>> Dict;

 private:
  const std::string* Find(std::string_view key) const;
  mutable bool _init = false;
};
}  // namespace Quarnel::Common
