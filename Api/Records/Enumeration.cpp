/*
 * Translates between the numbers of an enumeration and its names and wire words. Both lists are
 * split once in the constructor and are looked up by position, where value 1 is index 0.
 */
#include "Api/Records/Enumeration.h"
#include <algorithm>
#include "Engine/Data/SnakeCase.h"

namespace Quarnel::Api {
static std::vector<std::string> Parts(std::string_view list) {
  std::vector<std::string> parts;
  for (const std::string_view part : eng::split(list, ','))
    if (const auto name = eng::trimmed(part); !name.empty())
      parts.emplace_back(name);
  return parts;
}
EnumerationNames::EnumerationNames(std::string_view names, std::string_view words)
    : _names(Parts(names)), _words(Parts(words)) {
  // Without words of their own, the names give them: "DesktopWindows" becomes "desktop_windows".
  if (_words.empty())
    std::ranges::transform(_names, std::back_inserter(_words), eng::snakeCase);
}
std::string EnumerationNames::Name(std::int32_t value) const {
  // In unsigned arithmetic 0 and negative values become huge indexes, so the one comparison below
  // turns them away too.
  const auto index = static_cast<std::size_t>(value) - 1;
  return index < _names.size() ? _names[index] : std::to_string(value);
}
// The pointer leads into this object's own list and is good as long as the object is.
const std::string* EnumerationNames::Word(std::int32_t value) const {
  const auto index = static_cast<std::size_t>(value) - 1;
  return index < _words.size() ? &_words[index] : nullptr;
}
std::int32_t EnumerationNames::Read(const eng::JsonValue& word) const {
  if (const auto* text = word.getIf<std::string>()) {
    const auto found = std::ranges::find(_words, *text);
    return found == _words.end() ? 1 : static_cast<std::int32_t>(found - _words.begin()) + 1;
  }
  // A number is kept even when it has no name; what is neither text nor a fitting number becomes
  // 1.
  return word.number<std::int32_t>().value_or(1);
}
}  // namespace Quarnel::Api
