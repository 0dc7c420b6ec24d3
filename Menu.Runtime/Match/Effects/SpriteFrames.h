// The pictures of an animation, in their order. Templates write "explosion-1..10", or names with commas.
#pragma once
#include <memory>
#include <vector>
#include "Engine/Scene/Sprite.h"

namespace Quarnel::Menu {
struct SpriteFrames {
  std::vector<std::shared_ptr<const eng::Sprite>> sprites;
  int size() const { return static_cast<int>(sprites.size()); }
  const std::shared_ptr<const eng::Sprite>& operator[](int index) const {
    return sprites[static_cast<std::size_t>(index)];
  }
};
}  // namespace Quarnel::Menu

template <>
struct eng::TextOf<Quarnel::Menu::SpriteFrames> {
  static bool read(const Reading&, std::string_view text, Quarnel::Menu::SpriteFrames& value);
  static std::string expected(const Reading&) { return "names of pictures, as \"hit-1..6\" or \"a, b\""; }
};
