/*
 * Looks up build values in a map that is filled from the built-in resource on first use and then
 * kept.
 */
#include "Common/Build/BuildEnvironment.h"
#include "Engine/Application/Resources.h"
#include "Engine/Data/Json.h"

namespace Quarnel::Common {
std::optional<std::string> BuildEnvironment::GetValueOrDefault(std::string_view key) {
  auto& values = eng::the<BuildEnvironment>()._values;
  if (!values) {
    // A missing or empty resource counts as an empty map, which is kept as well: each key then
    // gives none.
    const std::string text = eng::the<eng::Resources>().text(ENVIRONMENTS_NAME_FILE).value_or("");
    std::map<std::string, std::string, std::less<>> read;
    if (!text.empty())
      try {
        const eng::JsonValue json = eng::JsonValue::parse(text);
        for (const auto& [name, value] : eng::JsonView(json).members())
          read.emplace(name, value.as<std::string>());
      } catch (const eng::JsonError& e) {
        throw eng::JsonError(fmt::format("{}: {}", ENVIRONMENTS_NAME_FILE, e.what()));
      }
    // Stored only after all members were read; an error before this leaves `_values` unset, so the
    // next call reads again.
    values = std::move(read);
  }
  const auto it = values->find(key);
  return it == values->end() ? std::nullopt : std::optional(it->second);
}
}  // namespace Quarnel::Common
