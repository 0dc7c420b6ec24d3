/*
 * Builds a table from the same ENG_KEYS list as the enum, and searches it from the start for a key
 * or a name.
 */
#include "Engine/Window/Key.h"
#include <algorithm>
#include "Engine/Base/Text.h"

namespace eng {
struct NamedKey {
  Key key;
  std::string_view name;
};
#define ENG_KEY(name, number) {Key::name, #name},
static constexpr NamedKey kKeys[] = {ENG_KEYS(ENG_KEY)};

std::string_view nameOf(Key key) {
  const auto* found = std::ranges::find(kKeys, key, &NamedKey::key);
  return found == std::end(kKeys) ? std::string_view() : found->name;
}
// Both sides are lowered for AnyCase, so "leftcontrol" finds Key::LeftControl; an unknown name
// gives nullopt.
std::optional<Key> keyNamed(std::string_view name, Letters letters) {
  const auto* found = std::ranges::find_if(kKeys, [&](const NamedKey& known) {
    return letters == Letters::Exact ? known.name == name : lowered(known.name) == lowered(name);
  });
  return found == std::end(kKeys) ? std::nullopt : std::optional(found->key);
}
}  // namespace eng
