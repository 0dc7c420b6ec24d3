// The player's keys, mouse and fingers. Devices puts the system's events into the queue, a test its own. They are
// delivered in the engine's input stage, one by one and in order.
#pragma once
#include <map>
#include <string>
#include <vector>
#include "Engine/Base/Geometry.h"
#include "Engine/Reactive/Reactive.h"
#include "Engine/Window/Key.h"

namespace eng {
struct Modifier {
  enum : int { Shift = 1, Control = 2, Alt = 4, Command = 8 };
};

struct InputEvent {
  enum Kind {
    KeyDown,    // once for each press
    KeyRepeat,  // while it is held
    KeyUp,
    Text,         // what was typed: a key press may bring one, none or several
    PointerDown,  // a mouse button or a finger
    PointerMove,
    PointerUp,
    PointerGone,  // the mouse left the window, or the system took a finger away
    Wheel,
  };
  Kind kind;
  Key key = Key::None;
  int modifiers = 0;
  std::string text{};
  int pointer = 0;  // 0 is the mouse, fingers count from 1
  int button = 0;   // 0 left, and that of fingers; 1 right, 2 middle
  Vec2 at{};        // in pixels of the window, from its lower left corner
  Vec2 wheel{};     // notches; up and right are positive
};

class Input {
 public:
  Input();  // belongs to the engine that is current
  void put(InputEvent event) { queue_.push_back(std::move(event)); }
  Stream<InputEvent> events;

  // As it is after the events of this frame.
  bool isHeld(Key key) const;
  bool wentDown(Key key) const;                                     // in this frame, even if it was released again
  bool isHeld(int button) const { return buttons_ >> button & 1; }  // of the mouse, or any finger as 0
  bool wentDown(int button) const { return buttonsDown_ >> button & 1; }
  int modifiers() const { return modifiers_; }
  Vec2 pointer() const { return pointer_; }  // where the mouse or the latest finger was last

  // The signs printed on the player's keyboard, but for letters from A to Z and digits: "Ö" on Key::Semicolon of a
  // German one. Empty without a window.
  Property<std::map<Key, std::string>> caps;

  // While a text field has the focus: where it is, in pixels. A system without a keyboard shows one beside it.
  std::optional<Rect> typing;

 private:
  void deliver();
  void note(const InputEvent& event);
  std::vector<InputEvent> queue_, now_;
  std::vector<Key> held_, down_;
  std::vector<int> fingers_;
  int buttons_ = 0, buttonsDown_ = 0, modifiers_ = 0;
  Vec2 pointer_;
  Subscriptions subscriptions_;
};
}  // namespace eng
