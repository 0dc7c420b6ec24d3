// Something that a mouse or a finger does to a widget.
#pragma once
#include "Engine/Base/Geometry.h"

namespace eng {
struct PointerEvent {
  enum Kind {
    Enter,  // onto the widget or something in it
    Leave,
    Down,
    Drag,    // while it is down, also outside of the widget
    Up,      // wherever it is then
    Click,   // it went down and up on the same widget
    Cancel,  // in place of Up: something else took the pointer, such as a list that is scrolled
    Wheel,
  };
  Kind kind;
  int pointer = 0;  // 0 is the mouse, fingers count from 1
  int button = 0;   // 0 left, and that of fingers; 1 right, 2 middle
  Vec2 at{};        // in pixels of the screen, from its lower left corner
  Vec2 moved{};     // since the event before, in pixels; for Wheel, notches
  Vec2 from{};      // where it went down
};
}  // namespace eng
