// Soft shadows of pictures. They are white, so that a tint makes a shadow or a glow of them.
#pragma once
#include <vector>
#include "Engine/Draw/Bitmap.h"

namespace eng {
// Reaches out by `radius` pixels on every side of the picture. None for a texture without pixels.
std::shared_ptr<Bitmap> shadowOf(const Texture& texture, int radius);

// The shadows of pictures that stand on something, each made when it is first wanted. They are small, and drawing
// stretches them.
class Shadows {
 public:
  struct Shadow {
    std::shared_ptr<const Bitmap> bitmap;  // none for a texture without pixels
    Rect covers;                           // in pixels of the texture: somewhat more than the part
  };
  const Shadow& of(const std::shared_ptr<const Texture>& texture, const Rect& part);

 private:
  struct Made {
    std::weak_ptr<const Texture> texture;
    Rect part;
    Shadow shadow;
  };
  std::vector<Made> made_;
};
}  // namespace eng
