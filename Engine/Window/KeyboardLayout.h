// Which Key each place of the player's keyboard is, and what is printed on it.
#pragma once
#include <SDL_keycode.h>
#include <SDL_scancode.h>
#include <array>
#include <map>
#include <string>
#include "Engine/Window/Key.h"

namespace eng {
class KeyboardLayout {
 public:
  using Signs = std::array<SDL_Keycode, SDL_NUM_SCANCODES>;  // typed without Shift, by place
  static Signs ofSystem();
  explicit KeyboardLayout(const Signs& signs = ofSystem());

  Key keyAt(SDL_Scancode place) const { return keys_.at(static_cast<std::size_t>(place)); }
  const std::map<Key, std::string>& caps() const { return caps_; }  // of keys that type neither A to Z nor a digit

 private:
  std::array<Key, SDL_NUM_SCANCODES> keys_{};
  std::map<Key, std::string> caps_;
};
}  // namespace eng
