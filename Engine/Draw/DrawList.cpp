/*
 * Collects the quads of one picture as vertices and groups them into calls, a new one beginning
 * only when the bitmap or the smoothing changes. Both `add` methods work out the colour first,
 * clip, let `use` choose the bitmap and open a call, and then write corners through `newQuad`.
 * That order matters: `newQuad` counts its vertices into the latest call, so `use` must have
 * succeeded before it. `clear` has to come before the quads of a picture, since its height turns y
 * upside down.
 */
#include "Engine/Draw/DrawList.h"
#include <algorithm>
#include <array>
#include "Engine/Draw/PackedBitmap.h"

namespace eng {
// The calls of the finished picture move to `before_`, and those of the one before it are
// released. So a bitmap that only calls hold, such as an unpacked one, lives through one more
// picture and need not be made again. `last_` must go too, since `use` looks at `calls_.back()`
// when it matches.
void DrawList::clear(int width, int height) {
  width_ = width;
  height_ = height;
  used_ = 0;
  before_.swap(calls_);
  calls_.clear();
  last_ = nullptr;
}

// The bitmap from which the next quad comes, at the end of the calls; none without a texture that has pixels.
const Bitmap* DrawList::use(const std::shared_ptr<const Texture>& texture, const Ink& ink, float texelsPerPixel) {
  if (!texture)  // it is being read
    return nullptr;
  // The short way for the same plain bitmap again. `last_` is set only once a call exists, and
  // that call owns the bitmap, so its address cannot have passed to another texture.
  if (texture.get() == last_ && texelsPerPixel < kHalved && calls_.back().smooth == ink.smooth)
    return calls_.back().texture.get();
  auto bitmap = bitmapOf(texture);
  // Each half doubles the size of a texel: at 5 texels for a pixel the ratio goes 5, 2.5, 1.25,
  // and the half of the half is used. A bitmap with recorded changes is taken as it is.
  for (; bitmap && ink.smooth && texelsPerPixel >= kHalved && bitmap->changes().empty(); texelsPerPixel /= 2)
    bitmap = bitmap->half();
  if (!bitmap)
    return nullptr;
  if (calls_.empty() || calls_.back().texture != bitmap || calls_.back().smooth != ink.smooth) {
    const auto begin = static_cast<std::uint32_t>(used_);
    calls_.push_back({bitmap, ink.smooth, begin, begin});
  }
  // Remembered only if the texture itself is in the call. For a half or an unpacked bitmap the
  // short way above would compare the wrong thing.
  last_ = bitmap == texture ? texture.get() : nullptr;
  return bitmap.get();
}

// Colours are multiplied by the alpha and rounded: red 200 at half alpha becomes 100, and the
// alpha itself 128. Ink that glows keeps its colours but gets alpha 0, so that blending takes
// nothing away from what is below.
static DrawList::Vertex inked(const DrawList::Ink& ink) {
  const float alpha = std::clamp(ink.alpha, 0.f, 1.f) * static_cast<float>(ink.colour.a) / 255;
  const auto channel = [](float value) { return static_cast<std::uint8_t>(value + 0.5f); };
  return {.x = 0,
          .y = 0,
          .r = channel(static_cast<float>(ink.colour.r) * alpha),
          .g = channel(static_cast<float>(ink.colour.g) * alpha),
          .b = channel(static_cast<float>(ink.colour.b) * alpha),
          .a = ink.glows ? std::uint8_t() : channel(alpha * 255),
          .u = 0,
          .v = 0};
}

void DrawList::add(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, const Ink& ink,
                   const Rect& clip) {
  const float left = std::max(at.x, clip.x), right = std::min(at.right(), clip.right());
  const float low = std::max(at.y, clip.y), high = std::min(at.top(), clip.top());
  // Written so that a NaN is refused as well. What passes has a width and a height above 0, which
  // the divisions below rely on.
  if (!(left < right && low < high))
    return;
  const Vertex v = inked(ink);
  // Looks at the colours too, because ink that glows has no alpha and is still visible.
  if ((v.a | v.r | v.g | v.b) == 0)
    return;
  const float perX = part.width / at.width, perY = part.height / at.height;
  // The smaller ratio decides, so the direction that is shrunk less does not lose detail to a
  // half.
  if (!use(texture, ink, std::min(std::abs(perX), std::abs(perY))))
    return;
  // Shares of the whole texture, not texels, so they hold for its halves as well.
  const float wide = 1 / static_cast<float>(texture->width), tall = 1 / static_cast<float>(texture->height);
  // Others refuse a whole call when one coordinate is the least bit too large.
  const auto share = [](float value) { return std::clamp(value, 0.f, 1.f); };
  // What the clip takes from the quad is taken from the part: with `part.x` 10, half a texel for
  // each pixel and 10 pixels cut off on the left, it begins at texel 15.
  const float u0 = share((part.x + (left - at.x) * perX) * wide), u1 = share((part.x + (right - at.x) * perX) * wide);
  const float v0 = share(1 - (part.y + (high - at.y) * perY) * tall),
              v1 = share(1 - (part.y + (low - at.y) * perY) * tall);
  // From y upwards to y downwards: in a picture 600 high, 500 becomes 100.
  const auto corner = [&, floor = static_cast<float>(height_)](float x, float y, float u, float w) {
    return Vertex{x, floor - y, v.r, v.g, v.b, v.a, u, w};
  };
  Vertex* quad = newQuad();
  quad[0] = corner(left, high, u0, v0);
  quad[1] = corner(right, high, u1, v0);
  quad[2] = corner(right, low, u1, v1);
  quad[3] = corner(left, low, u0, v1);
}

// Cuts off what lies beyond one side of the clip, where `outside` is positive.
template <class Outside>
static void cut(std::vector<DrawList::Point>& shape, std::vector<DrawList::Point>& result, Outside outside) {
  // Walks around the shape, the last corner being followed by the first. Corners on the border are
  // kept and make no crossing, which would only double them. A crossing lies where `outside`
  // reaches 0: from -3 to 1 that is t = 0.75, and the texel moves by the same share. The result
  // ends in `shape`, ready for the next side.
  result.clear();
  for (std::size_t i = 0; i < shape.size(); ++i) {
    const DrawList::Point &a = shape[i], &b = shape[(i + 1) % shape.size()];
    const float beyondA = outside(a.at), beyondB = outside(b.at);
    if (beyondA <= 0)
      result.push_back(a);
    if ((beyondA < 0 && beyondB > 0) || (beyondA > 0 && beyondB < 0)) {
      const float t = beyondA / (beyondA - beyondB);
      result.push_back({a.at + (b.at - a.at) * t, a.texel + (b.texel - a.texel) * t});
    }
  }
  shape.swap(result);
}
void DrawList::add(const std::shared_ptr<const Texture>& texture, std::span<const Point> corners, const Ink& ink,
                   const Rect& clip) {
  const Vertex v = inked(ink);
  if ((v.a | v.r | v.g | v.b) == 0 || corners.size() < 3)
    return;
  shape_.assign(corners.begin(), corners.end());
  cut(shape_, spare_, [&](Vec2 p) { return clip.x - p.x; });
  cut(shape_, spare_, [&](Vec2 p) { return p.x - clip.right(); });
  cut(shape_, spare_, [&](Vec2 p) { return clip.y - p.y; });
  cut(shape_, spare_, [&](Vec2 p) { return p.y - clip.top(); });
  // Measured on the corners before clipping, so a shape does not change its bitmap as it slides
  // behind the edge. Two corners in one place give the ratio 0 and thus no half.
  const Point &a = corners[0], &b = corners[1], &c = corners[2];
  const auto ratio = [](const Point& from, const Point& to) {
    const float pixels = (to.at - from.at).length();
    return pixels > 0 ? (to.texel - from.texel).length() / pixels : 0;
  };
  // The size is checked before `use`, which would otherwise begin a call without vertices.
  if (shape_.size() < 3 || !use(texture, ink, std::min(ratio(a, b), ratio(b, c))))
    return;
  const auto corner = [&](const Point& p) {
    return Vertex{p.at.x,
                  static_cast<float>(height_) - p.at.y,
                  v.r,
                  v.g,
                  v.b,
                  v.a,
                  std::clamp(p.texel.x / static_cast<float>(texture->width), 0.f, 1.f),
                  std::clamp(1 - p.texel.y / static_cast<float>(texture->height), 0.f, 1.f)};
  };
  // Five corners give the quads 0 1 2 3 and 0 3 4 4; the doubled corner makes the second a
  // triangle.
  for (std::size_t i = 1; i + 1 < shape_.size(); i += 2) {  // a fan; the last quad may be a triangle
    Vertex* quad = newQuad();
    quad[0] = corner(shape_[0]);
    quad[1] = corner(shape_[i]);
    quad[2] = corner(shape_[i + 1]);
    quad[3] = corner(shape_[std::min(i + 2, shape_.size() - 1)]);
  }
}
}  // namespace eng
