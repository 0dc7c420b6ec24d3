// Pictures as plain data, which a match server knows as well. Only Engine/Draw makes pixels of them.
#pragma once
#include <memory>
#include <string>
#include "Engine/Base/Geometry.h"
#include "Engine/Scene/FieldText.h"

namespace eng {
class Texture {  // its pixels are a matter of Engine/Draw, see Bitmap
 public:
  Texture(int width, int height) : width(width), height(height) {}
  Texture(const Texture&) = delete;
  virtual ~Texture() = default;
  virtual std::size_t bytes() const {  // of its pixels
    return std::size_t{4} * static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
  }
  const int width, height;  // in pixels
};

// The picture of a sprite renderer: a texture made at run time, or else one that comes with the program, by its name.
// Such a picture brings its own size in the world.
struct Sprite {
  std::shared_ptr<const Texture> texture = {};
  Rect part = {};  // of the texture, in pixels from its lower left corner
  Vec2 pivot{0.5f, 0.5f};
  float pixelsPerUnit = 100;
  bool smooth = true;        // else enlarged pixels keep their edges
  std::string picture = {};  // only without a texture

  Vec2 size() const { return part.size() / pixelsPerUnit; }  // in units of the world
  static Sprite whole(std::shared_ptr<const Texture> texture, float pixelsPerUnit = 100) {
    const Rect part{0, 0, static_cast<float>(texture->width), static_cast<float>(texture->height)};
    return {.texture = std::move(texture), .part = part, .pixelsPerUnit = pixelsPerUnit};
  }
};

// Templates write the name of a picture: sprite="tank-rare-1".
template <>
struct TextOf<std::shared_ptr<const Sprite>> {
  static bool read(const Reading&, std::string_view text, std::shared_ptr<const Sprite>& value) {
    value = text.empty() ? nullptr : std::make_shared<const Sprite>(Sprite{.picture = std::string(text)});
    return true;
  }
  static std::string expected(const Reading&) { return "the name of a picture"; }
};
}  // namespace eng
