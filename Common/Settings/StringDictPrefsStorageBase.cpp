/*
 * Looks up settings in a dictionary of texts that a derived class may fill in OnInit. Each getter
 * goes through Find, which loads first; a number is parsed anew from its text at every call.
 */
#include "Common/Settings/StringDictPrefsStorageBase.h"
#include <utility>
#include "Common/NumberText.h"

namespace Quarnel::Common {
// The flag changes before OnInit runs, so a lookup from inside it doesn't start loading again.
void StringDictPrefsStorageBase::Init() const {
  if (!std::exchange(_init, true))
    OnInit();
}
const std::string* StringDictPrefsStorageBase::Find(std::string_view key) const {
  Init();
  const auto it = Dict.find(key);
  return it == Dict.end() ? nullptr : &it->second;
}
std::optional<std::string> StringDictPrefsStorageBase::GetString(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? std::optional(*text) : std::nullopt;
}
std::optional<std::int32_t> StringDictPrefsStorageBase::GetInt(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? ParseInt(*text) : std::nullopt;
}
std::optional<float> StringDictPrefsStorageBase::GetFloat(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? ParseFloat(*text) : std::nullopt;
}
}  // namespace Quarnel::Common
