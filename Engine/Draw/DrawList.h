// Everything that one picture consists of: textured quads, in the order in which they are painted. They are clipped
// here, so that quads with the same texture need only one call.
#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>
#include "Engine/Base/Colour.h"
#include "Engine/Base/Geometry.h"
#include "Engine/Draw/Bitmap.h"

namespace eng {
class DrawList {
 public:
  struct Vertex {             // as graphics cards want it
    float x, y;               // pixels from the upper left corner
    std::uint8_t r, g, b, a;  // multiplied by alpha, like the texture
    float u, v;               // from 0 to 1, from the upper left corner of the texture
  };
  struct Call {
    std::shared_ptr<const Bitmap> texture;
    bool smooth;
    std::uint32_t first, end;  // vertices, four for each quad
  };
  struct Point {
    Vec2 at;     // in pixels of the picture
    Vec2 texel;  // in those of the texture; both from the lower left corner
  };
  struct Ink {
    Colour colour;
    float alpha = 1;
    bool glows = false;  // adds its light to what is below
    bool smooth = true;  // else enlarged pixels keep their edges
  };

  // With so many pixels of a texture for one of the picture, its half is taken: else some would be left out.
  static constexpr float kHalved = 2.2f;

  void clear(int width, int height);  // the size of the picture
  int width() const { return width_; }
  int height() const { return height_; }

  // An upright rectangle.
  void add(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, const Ink& ink,
           const Rect& clip);
  // A convex shape cut out of a texture, with its corners in their order.
  void add(const std::shared_ptr<const Texture>& texture, std::span<const Point> corners, const Ink& ink,
           const Rect& clip);

  std::span<const Vertex> vertices() const { return {vertices_.data(), used_}; }
  const std::vector<Call>& calls() const { return calls_; }

 private:
  const Bitmap* use(const std::shared_ptr<const Texture>& texture, const Ink& ink, float texelsPerPixel);
  Vertex* newQuad() {  // at the end of the latest call
    if (used_ + 4 > vertices_.size())
      vertices_.resize(std::max<std::size_t>(4096, 2 * used_));
    calls_.back().end += 4;
    return &vertices_[(used_ += 4) - 4];
  }
  int width_ = 0, height_ = 0;
  std::vector<Vertex> vertices_;  // `used_` of them; the rest is kept for the next picture
  std::size_t used_ = 0;
  std::vector<Call> calls_;
  std::vector<Call> before_;          // of the picture before: its textures may be wanted again, and stay as they are
  const Texture* last_ = nullptr;     // that of the latest call
  std::vector<Point> shape_, spare_;  // while a shape is clipped
};
}  // namespace eng
