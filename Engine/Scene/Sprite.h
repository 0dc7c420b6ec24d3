// Pictures as plain data, which a match server knows as well. Only Engine/Draw makes pixels of them.
#pragma once
#include <memory>
#include "Engine/Base/Geometry.h"

namespace eng {
class Texture {  // whoever decodes pictures derives from it what drawing needs
 public:
  Texture(int width, int height) : width(width), height(height) {}
  Texture(const Texture&) = delete;
  virtual ~Texture() = default;
  const int width, height;  // in pixels
};

struct Sprite {
  std::shared_ptr<const Texture> texture;
  Rect part;  // of the texture, in pixels
  Vec2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 100;

  Vec2 size() const { return part.size() / pixelsPerUnit; }  // in units of the world
  static Sprite whole(std::shared_ptr<const Texture> texture, float pixelsPerUnit = 100) {
    const Rect part{0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)};
    return {.texture = std::move(texture), .part = part, .pixelsPerUnit = pixelsPerUnit};
  }
};
}  // namespace eng
