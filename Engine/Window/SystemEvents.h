// Makes InputEvents of the system's own.
#pragma once
#include <SDL_events.h>
#include <array>
#include <optional>
#include "Engine/Window/Input.h"
#include "Engine/Window/KeyboardLayout.h"

namespace eng {
class SystemEvents {
 public:
  KeyboardLayout layout;
  Vec2 pixels;           // of the window
  float pixelScale = 1;  // pixels for each point in which the system tells where the mouse is

  std::optional<InputEvent> read(const SDL_Event& event);  // nothing for what is no input
  void releaseAll(Input& input);                           // for a window that others have taken the keys from

 private:
  Vec2 placeOf(float x, float y) const { return {x * pixelScale, pixels.y - y * pixelScale}; }
  int fingerOf(SDL_FingerID id, bool isNew);
  InputEvent key(const SDL_KeyboardEvent& event);
  std::array<SDL_FingerID, 10> fingers_{};  // 0: free; the numbers of fingers are used again
  std::vector<Key> held_;
  Vec2 mouse_;
};
}  // namespace eng
