// How keys are written: in stored mappings by their names, to the player by short labels.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include "Engine/Window/Key.h"

namespace Quarnel::Menu {
struct KeyCodeDictionary {
  // "LeftControl", or the number of a key without a name; and the way back.
  static std::string Name(eng::Key key);
  static std::optional<eng::Key> Find(std::string_view name, eng::Letters letters = eng::Letters::Exact);
  // The sign on the player's keyboard, or "L Ctrl"; the name, if the key has no shorter label.
  static std::string ShortName(eng::Key key);
};
}  // namespace Quarnel::Menu
