/*
 * Turns the sign that each place types into a Key, and collects what is printed there. The
 * constructor first tries the Key of the sign itself, then the English one at that place, and last
 * the sign's own number. It works from the signs it is given once, so a changed layout needs a new
 * object.
 */
#include "Engine/Window/KeyboardLayout.h"
#include <SDL_keyboard.h>
#include <algorithm>
#include <clocale>
#include <cwctype>

namespace eng {
static Key keyTyping(SDL_Keycode sign) {
  // Below 128 a Key has the number of its sign, but some signs have no Key: '#' is 35, finds no
  // name and gives None.
  if (sign < 128)
    return nameOf(static_cast<Key>(sign)).empty() ? Key::None : static_cast<Key>(sign);
  if (sign >= SDLK_F1 && sign <= SDLK_F12)
    return static_cast<Key>(static_cast<int>(Key::F1) + sign - SDLK_F1);
  if (sign >= SDLK_KP_1 && sign <= SDLK_KP_9)
    return static_cast<Key>(static_cast<int>(Key::Keypad1) + sign - SDLK_KP_1);
  switch (sign) {
    case SDLK_F13: return Key::F13;
    case SDLK_F14: return Key::F14;
    case SDLK_F15: return Key::F15;
    case SDLK_KP_0: return Key::Keypad0;
    case SDLK_KP_PERIOD: return Key::KeypadPeriod;
    case SDLK_KP_DIVIDE: return Key::KeypadDivide;
    case SDLK_KP_MULTIPLY: return Key::KeypadMultiply;
    case SDLK_KP_MINUS: return Key::KeypadMinus;
    case SDLK_KP_PLUS: return Key::KeypadPlus;
    case SDLK_KP_ENTER: return Key::KeypadEnter;
    case SDLK_KP_EQUALS: return Key::KeypadEquals;
    case SDLK_UP: return Key::UpArrow;
    case SDLK_DOWN: return Key::DownArrow;
    case SDLK_LEFT: return Key::LeftArrow;
    case SDLK_RIGHT: return Key::RightArrow;
    case SDLK_INSERT: return Key::Insert;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_PAGEUP: return Key::PageUp;
    case SDLK_PAGEDOWN: return Key::PageDown;
    case SDLK_NUMLOCKCLEAR: return Key::Numlock;
    case SDLK_CAPSLOCK: return Key::CapsLock;
    case SDLK_SCROLLLOCK: return Key::ScrollLock;
    case SDLK_LSHIFT: return Key::LeftShift;
    case SDLK_RSHIFT: return Key::RightShift;
    case SDLK_LCTRL: return Key::LeftControl;
    case SDLK_RCTRL: return Key::RightControl;
    case SDLK_LALT: return Key::LeftAlt;
    case SDLK_RALT: return Key::RightAlt;
    case SDLK_LGUI: return Key::LeftCommand;
    case SDLK_RGUI: return Key::RightCommand;
    case SDLK_PRINTSCREEN: return Key::Print;
    case SDLK_PAUSE: return Key::Pause;
    case SDLK_APPLICATION: return Key::Menu;
    default: return Key::None;
  }
}
static Key keyOfEnglishAt(int place) {
  // Twelve places from minus to slash; the backslash stands twice because SDL has a second place
  // for it on international keyboards.
  constexpr std::string_view signs = "-=[]\\\\;'`,./";  // in the order of the places
  if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z)
    return static_cast<Key>('a' + place - SDL_SCANCODE_A);
  // The row runs from 1 to 9 and then 0: its tenth place gives (9 + 1) % 10 = 0.
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_0)
    return static_cast<Key>('0' + (place - SDL_SCANCODE_1 + 1) % 10);
  if (place >= SDL_SCANCODE_MINUS && place <= SDL_SCANCODE_SLASH)
    return static_cast<Key>(signs[static_cast<std::size_t>(place - SDL_SCANCODE_MINUS)]);
  return Key::None;
}
static std::string printed(SDL_Keycode sign) {
  // Turns ö into Ö whatever locale the program has set; if it can't be made, the sign goes to SDL
  // as typed.
  static const locale_t everyAlphabet = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  const auto letter = static_cast<std::wint_t>(sign);
  return SDL_GetKeyName(static_cast<SDL_Keycode>(everyAlphabet ? ::towupper_l(letter, everyAlphabet) : letter));
}

KeyboardLayout::Signs KeyboardLayout::ofSystem() {
  Signs signs{};
  for (std::size_t place = 0; place < signs.size(); ++place)
    signs[place] = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(place));
  return signs;
}
// A sign that has no Key counts as the English one at its place, so that W, A, S and D still drive where a keyboard
// types no Latin letters. Where another place types that one, two places would be one Key: then a sign of Latin-1 is a
// Key of its own, without a name.
KeyboardLayout::KeyboardLayout(const Signs& signs) {
  for (std::size_t place = 0; place < signs.size(); ++place) {
    const SDL_Keycode sign = signs[place];
    Key& key = keys_[place];
    key = keyTyping(sign);
    if (key == Key::None) {
      key = keyOfEnglishAt(static_cast<int>(place));
      // On a German keyboard ß (223) lies at the English minus, which another place types, so it
      // becomes Key 223. The bound of 256 keeps such numbers apart from Keypad0 and those after
      // it.
      if (sign > ' ' && sign < 256 && (key == Key::None || std::ranges::count(signs, static_cast<SDL_Keycode>(key))))
        key = static_cast<Key>(sign);
    }
    const bool isPlain = (key >= Key::A && key <= Key::Z) || (key >= Key::Alpha0 && key <= Key::Alpha9);
    if (sign <= ' ' || sign == SDLK_DELETE || sign & SDLK_SCANCODE_MASK || isPlain)
      continue;
    // Two places may share a Key: the one that types the Key's own sign wins in either order,
    // otherwise the first stays.
    if (static_cast<SDL_Keycode>(key) == sign)
      caps_[key] = printed(sign);
    else
      caps_.try_emplace(key, printed(sign));
  }
}
}  // namespace eng
