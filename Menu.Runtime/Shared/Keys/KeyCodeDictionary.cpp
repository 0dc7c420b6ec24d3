/*
 * Gives keys two spellings: one for storage that can be read back, and a short one for display.
 * Name and Find are a pair, as a key without a name is written as a number, which Find parses
 * again. ShortName goes one way only and falls back on Name.
 */
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"
#include "Common/NumberText.h"
#include "Engine/Base/Context.h"
#include "Engine/Window/Input.h"

namespace Quarnel::Menu {
using eng::Key;

std::string KeyCodeDictionary::Name(Key key) {
  const std::string_view name = eng::nameOf(key);
  return name.empty() ? std::to_string(static_cast<int>(key)) : std::string(name);
}
std::optional<Key> KeyCodeDictionary::Find(std::string_view name, eng::Letters letters) {
  if (const auto key = eng::keyNamed(name, letters))
    return key;
  if (name == "ENG_KEY")  // how K was stored for a while
    return Key::K;
  // Tried last, so a known name wins over a number; text that is neither gives nullopt.
  const auto number = Common::ParseInt(name);
  return number ? std::optional(static_cast<Key>(*number)) : std::nullopt;
}

std::string KeyCodeDictionary::ShortName(Key key) {
  // The player's own key caps come before the fixed labels, which serve keys without one.
  const auto& caps = eng::the<eng::Input>().caps();
  if (const auto cap = caps.find(key); cap != caps.end())
    return cap->second;
  const auto between = [key](Key first, Key last) { return key >= first && key <= last; };
  // Counts from the zero key, so the ten keys must have consecutive values: Keypad7 gives "7 Num".
  const auto digit = [key](Key zero) { return std::to_string(static_cast<int>(key) - static_cast<int>(zero)); };
  if (between(Key::Alpha0, Key::Alpha9))
    return digit(Key::Alpha0);
  if (between(Key::Keypad0, Key::Keypad9))
    return digit(Key::Keypad0) + " Num";
  switch (key) {
    case Key::None:
    case Key::Minus: return "-";
    case Key::Equals: return "=";
    case Key::LeftControl: return "L Ctrl";
    case Key::LeftAlt: return "L Alt";
    case Key::LeftShift: return "L Shift";
    case Key::RightControl: return "R Ctrl";
    case Key::RightAlt: return "R Alt";
    case Key::RightShift: return "R Shift";
    case Key::Return: return "Enter";
    case Key::KeypadEnter: return "K Enter";
    default: return Name(key);
  }
}
}  // namespace Quarnel::Menu
