/*
 * Translates SDL's events into InputEvents, and gives nothing for those it has no kind for.
 * Between calls it remembers the held keys, to tell presses from repeats, the touching fingers, to
 * give them small numbers, and the mouse's last place, for the wheel and for leaving the window.
 * Events must therefore pass through read in the order they happened.
 */
#include "Engine/Window/SystemEvents.h"
#include <SDL_keyboard.h>
#include <algorithm>

namespace eng {
static int modifiersOf(int mod) {
  return (mod & KMOD_SHIFT ? Modifier::Shift : 0) | (mod & KMOD_CTRL ? Modifier::Control : 0) |
         (mod & KMOD_ALT ? Modifier::Alt : 0) | (mod & KMOD_GUI ? Modifier::Command : 0);
}
static int buttonOf(int button) {
  // SDL's left, middle and right are 1, 2 and 3 and become 0, 2 and 1; its button 4 becomes 3. The
  // limit of 30 keeps Input's 1 << button within an int.
  return button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : std::clamp(button - 1, 0, 30);
}

int SystemEvents::fingerOf(SDL_FingerID id, bool isNew) {
  // Raised by one, as 0 marks a free slot. Fingers with the ids 7 and 9 become 1 and 2; once 7 is
  // lifted, the next new one is 1 while 9 stays 2. With no slot for it a finger gets 0, and read
  // drops its events.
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
  const Key key = layout.keyAt(event.keysym.scancode);
  InputEvent result{.kind = InputEvent::KeyUp, .key = key, .modifiers = modifiersOf(event.keysym.mod)};
  if (event.type == SDL_KEYDOWN) {
    // Judged by Key and not by SDL's repeat flag: after releaseAll, a key that is still pressed
    // goes down anew.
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
      // Freed only after its number is known, so the release still carries it.
      if (event.type == SDL_FINGERUP)
        fingers_[static_cast<std::size_t>(finger - 1)] = 0;
      // SDL measures from the top: 0.25 in a height of 800 is 600 from below.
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
  // held_ is emptied at once, so a second call releases nothing twice.
  for (const Key key : std::exchange(held_, {}))
    input.put({.kind = InputEvent::KeyUp, .key = key});
}
}  // namespace eng
