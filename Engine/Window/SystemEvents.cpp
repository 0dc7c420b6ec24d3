#include "Engine/Window/SystemEvents.h"
#include <SDL_keyboard.h>
#include <algorithm>

namespace eng {
static Key keyOf(SDL_Keycode code) {
  if (code < 128)
    return static_cast<Key>(code);
  if (code >= SDLK_F1 && code <= SDLK_F12)
    return static_cast<Key>(static_cast<int>(Key::F1) + code - SDLK_F1);
  if (code >= SDLK_KP_1 && code <= SDLK_KP_9)
    return static_cast<Key>(static_cast<int>(Key::Keypad1) + code - SDLK_KP_1);
  switch (code) {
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
// Where a keyboard types no Latin letters, its keys count as those of an English one, so that W, A, S and D still
// drive.
static Key keyOf(const SDL_Keysym& key) {
  if (const Key found = keyOf(key.sym); found != Key::None && !nameOf(found).empty())
    return found;
  constexpr std::string_view signs = "-=[]\\\\;'`,./";  // in the order of the places
  if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
    return static_cast<Key>('a' + key.scancode - SDL_SCANCODE_A);
  if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0)
    return static_cast<Key>('0' + (key.scancode - SDL_SCANCODE_1 + 1) % 10);
  if (key.scancode >= SDL_SCANCODE_MINUS && key.scancode <= SDL_SCANCODE_SLASH)
    return static_cast<Key>(signs[static_cast<std::size_t>(key.scancode - SDL_SCANCODE_MINUS)]);
  return Key::None;
}
static int modifiersOf(int mod) {
  return (mod & KMOD_SHIFT ? Modifier::Shift : 0) | (mod & KMOD_CTRL ? Modifier::Control : 0) |
         (mod & KMOD_ALT ? Modifier::Alt : 0) | (mod & KMOD_GUI ? Modifier::Command : 0);
}
static int buttonOf(int button) {
  return button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : std::clamp(button - 1, 0, 30);
}

int SystemEvents::fingerOf(SDL_FingerID id, bool isNew) {
  const SDL_FingerID known = id + 1;
  auto* place = std::ranges::find(fingers_, known);
  if (place == fingers_.end() && isNew)
    place = std::ranges::find(fingers_, 0);
  if (place == fingers_.end())
    return 0;
  *place = known;
  return static_cast<int>(place - fingers_.begin()) + 1;
}
InputEvent SystemEvents::key(const SDL_KeyboardEvent& event) {
  const Key key = keyOf(event.keysym);
  InputEvent result{.kind = InputEvent::KeyUp, .key = key, .modifiers = modifiersOf(event.keysym.mod)};
  if (event.type == SDL_KEYDOWN) {
    const bool repeats = std::ranges::count(held_, key);
    result.kind = repeats ? InputEvent::KeyRepeat : InputEvent::KeyDown;
    if (!repeats)
      held_.push_back(key);
  } else {
    std::erase(held_, key);
  }
  return result;
}
std::optional<InputEvent> SystemEvents::read(const SDL_Event& event) {
  const auto pointer = [&](InputEvent::Kind kind, int id, Vec2 at) {
    return InputEvent{.kind = kind, .modifiers = modifiersOf(SDL_GetModState()), .pointer = id, .at = at};
  };
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: return key(event.key);
    case SDL_TEXTINPUT:
      return InputEvent{.kind = InputEvent::Text, .modifiers = modifiersOf(SDL_GetModState()), .text = event.text.text};
    case SDL_MOUSEMOTION:
      mouse_ = placeOf(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
      return pointer(InputEvent::PointerMove, 0, mouse_);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      mouse_ = placeOf(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
      auto result =
          pointer(event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::PointerDown : InputEvent::PointerUp, 0, mouse_);
      result.button = buttonOf(event.button.button);
      return result;
    }
    case SDL_MOUSEWHEEL: {
      auto result = pointer(InputEvent::Wheel, 0, mouse_);
      const float way = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
      result.wheel = {event.wheel.preciseX * way, event.wheel.preciseY * way};
      return result;
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      const int finger = fingerOf(event.tfinger.fingerId, event.type == SDL_FINGERDOWN);
      if (!finger)
        return {};
      if (event.type == SDL_FINGERUP)
        fingers_[static_cast<std::size_t>(finger - 1)] = 0;
      const Vec2 at{event.tfinger.x * pixels.x, (1 - event.tfinger.y) * pixels.y};  // from 0 to 1
      return pointer(event.type == SDL_FINGERDOWN ? InputEvent::PointerDown
                     : event.type == SDL_FINGERUP ? InputEvent::PointerUp
                                                  : InputEvent::PointerMove,
                     finger, at);
    }
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_LEAVE)
        return pointer(InputEvent::PointerGone, 0, mouse_);
      return {};
    default: return {};
  }
}
void SystemEvents::releaseAll(Input& input) {
  for (const Key key : std::exchange(held_, {}))
    input.put({.kind = InputEvent::KeyUp, .key = key});
}
}  // namespace eng
