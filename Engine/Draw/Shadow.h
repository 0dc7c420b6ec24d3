// Shadows of pictures that are known only while the program runs.
#pragma once
#include "Engine/Draw/Bitmap.h"

namespace eng {
// The shape of a picture with soft edges: white, so that a tint makes a shadow or a glow of it. It reaches out by
// `radius` pixels on every side. None for a texture without pixels.
std::shared_ptr<Bitmap> shadowOf(const Texture& texture, int radius);
}  // namespace eng
