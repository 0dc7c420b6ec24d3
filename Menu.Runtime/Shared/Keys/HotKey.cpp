/*
 * Converts a hotkey between text, input events and a comparable value. Text and events both end up
 * as the same plain fields, so a parsed hotkey matches a press by simple equality.
 */
#include "Menu.Runtime/Shared/Keys/HotKey.h"
#include "Common/NumberText.h"
#include "Engine/Base/Text.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"

namespace Quarnel::Menu {
using eng::Modifier;

// The names are in lower case because TryParse lowers its text before comparing. Their order is
// also the order in which ToString writes them.
static constexpr std::pair<std::string_view, int> kModifiers[]{
    {"ctrl", Modifier::Control}, {"alt", Modifier::Alt}, {"shift", Modifier::Shift}, {"command", Modifier::Command}};

static bool TakeModifier(std::string_view word, int& modifiers) {
  for (const auto& [name, flag] : kModifiers)
    if (word == name) {
      modifiers |= flag;
      return true;
    }
  return false;
}

// "Ctrl+MB1" is lowered and split into "ctrl", which sets the Control flag, and "mb1", which sets
// mouse button 1. Modifiers add up, while a later key replaces an earlier one.
std::optional<HotKey> HotKey::TryParse(std::string_view text) {
  HotKey result;
  const std::string lowered = eng::lowered(text);
  for (const std::string_view word : eng::split(lowered, '+')) {
    if (TakeModifier(word, result.Modifiers))
      continue;
    if (word.starts_with("mb")) {
      // A word with "mb" but no number after it is left out and not tried as a key.
      if (const auto button = Common::ParseInt(word.substr(2))) {
        result.IsMouse = true;
        result.MouseButton = *button;
      }
    } else if (const auto key = KeyCodeDictionary::Find(word, eng::Letters::AnyCase)) {
      result.IsKey = true;
      result.Key = *key;
    }
  }
  return result.IsKey || result.IsMouse ? std::optional(result) : std::nullopt;
}
std::optional<HotKey> HotKey::Of(const eng::InputEvent& event) {
  // Other flags are masked off, since equality compares the whole number and an extra bit would
  // prevent a match.
  constexpr int kKnown = Modifier::Shift | Modifier::Control | Modifier::Alt | Modifier::Command;
  const int modifiers = event.modifiers & kKnown;
  if (event.kind == eng::InputEvent::KeyDown)
    return HotKey{.Modifiers = modifiers, .IsKey = true, .Key = event.key};
  // Only the first pointer counts; releases and other events give nothing.
  if (event.kind == eng::InputEvent::PointerDown && event.pointer == 0)
    return HotKey{.Modifiers = modifiers, .IsMouse = true, .MouseButton = event.button};
  return {};
}
std::string HotKey::ToString() const {
  std::string text;
  for (const auto& [name, flag] : kModifiers)
    if (Modifiers & flag)
      text.append(name).append("+");
  if (IsKey)
    text += KeyCodeDictionary::Name(Key);
  if (IsMouse)
    text += "MB" + std::to_string(MouseButton);
  return text;
}
}  // namespace Quarnel::Menu
