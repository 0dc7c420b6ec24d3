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
    : names_(Parts(names)), words_(Parts(words)) {
  if (words_.empty())
    std::ranges::transform(names_, std::back_inserter(words_), eng::snakeCase);
}
std::string EnumerationNames::Name(std::int32_t value) const {
  const auto index = static_cast<std::size_t>(value) - 1;
  return index < names_.size() ? names_[index] : std::to_string(value);
}
const std::string* EnumerationNames::Word(std::int32_t value) const {
  const auto index = static_cast<std::size_t>(value) - 1;
  return index < words_.size() ? &words_[index] : nullptr;
}
std::int32_t EnumerationNames::Read(const eng::JsonValue& word) const {
  if (const auto* text = word.getIf<std::string>()) {
    const auto found = std::ranges::find(words_, *text);
    return found == words_.end() ? 1 : static_cast<std::int32_t>(found - words_.begin()) + 1;
  }
  return word.number<std::int32_t>().value_or(1);
}
}  // namespace Quarnel::Api
