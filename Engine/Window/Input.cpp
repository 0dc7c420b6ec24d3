/*
 * Replays the queued events once in each input stage, and updates the held keys and buttons before
 * the subscribers see the event.
 */
#include "Engine/Window/Input.h"
#include <algorithm>
#include "Engine/Scene/Engine.h"

namespace eng {
Input::Input() {
  subscriptions_.on(Engine::current().input, [this] { deliver(); });
}
bool Input::isHeld(Key key) const { return std::ranges::count(held_, key); }
bool Input::wentDown(Key key) const { return std::ranges::count(down_, key); }

void Input::deliver() {
  now_.clear();
  // Whatever a subscriber puts during the loop lands in the emptied queue, so now_ stays unchanged
  // under the loop and the new event waits for the next delivery.
  now_.swap(queue_);
  down_.clear();
  buttonsDown_ = 0;
  for (const InputEvent& event : now_) {
    note(event);
    try {
      events(event);
      if (event.kind != InputEvent::PointerMove)  // a second click within a slow frame meets what the first has changed
        Watcher::runChanged();
    } catch (const Cancelled&) {
    } catch (...) {
      // An event whose handling throws is given up, but the following ones are still delivered.
      logError("After an event of the input: {}", textOf(std::current_exception()));
    }
  }
}
void Input::note(const InputEvent& event) {
  const int button = 1 << event.button;
  modifiers_ = event.modifiers;
  switch (event.kind) {
    case InputEvent::KeyDown:
      held_.push_back(event.key);
      down_.push_back(event.key);
      break;
    case InputEvent::KeyUp: std::erase(held_, event.key); break;
    case InputEvent::PointerDown:
      if (event.pointer)
        fingers_.push_back(event.pointer);
      buttons_ |= button;
      buttonsDown_ |= button;
      pointer_ = event.at;
      break;
    case InputEvent::PointerMove: pointer_ = event.at; break;
    case InputEvent::PointerUp:
    case InputEvent::PointerGone:
      std::erase(fingers_, event.pointer);
      // Fingers share bit 0, so it falls only when the last of them is lifted; a pointer that is
      // gone then clears all buttons.
      if (fingers_.empty())
        buttons_ &= event.kind == InputEvent::PointerUp ? ~button : 0;
      break;
    case InputEvent::KeyRepeat:
    case InputEvent::Text:
    case InputEvent::Wheel: break;
  }
}
}  // namespace eng
