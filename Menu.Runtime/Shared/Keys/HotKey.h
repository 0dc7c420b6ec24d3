// A key or a mouse button with the modifiers that must be held: "ctrl+shift+T", "alt+MB0".
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include "Engine/Window/Input.h"

namespace Quarnel::Menu {
struct HotKey {
  int Modifiers = 0;  // flags of eng::Modifier
  bool IsKey = false, IsMouse = false;
  eng::Key Key = eng::Key::None;
  int MouseButton = 0;

  // In any case; unknown words are left out. Nothing, if there is neither a key nor a button.
  static std::optional<HotKey> TryParse(std::string_view text);
  static std::optional<HotKey> Of(const eng::InputEvent& event);  // a press of a key or mouse button
  std::string ToString() const;
  bool operator==(const HotKey&) const = default;
};
}  // namespace Quarnel::Menu
