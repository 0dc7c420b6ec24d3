#include "Engine/Draw/Rasteriser.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <tuple>

namespace eng {
using Pixel = std::uint32_t;
static constexpr Pixel kEven = 0x00ff00ff;

// All four channels times a part of 255, rounded.
static Pixel scaled(Pixel pixel, Pixel part) {
  Pixel even = (pixel & kEven) * part + 0x00800080, odd = (pixel >> 8 & kEven) * part + 0x00800080;
  even = (even + (even >> 8 & kEven)) >> 8 & kEven;
  odd = (odd + (odd >> 8 & kEven)) & ~kEven;
  return even | odd;
}
static Pixel mixed(Pixel a, Pixel b, Pixel part) {  // of 256
  const Pixel even = ((a & kEven) * (256 - part) + (b & kEven) * part) >> 8 & kEven;
  return even | (((a >> 8 & kEven) * (256 - part) + (b >> 8 & kEven) * part) & ~kEven);
}
static void blend(Pixel& below, Pixel pixel) {
  const Pixel alpha = pixel >> 24;
  if (alpha == 255) {
    below = pixel;
  } else if (pixel) {
    const Pixel rest = scaled(below, 255 - alpha);
    if (alpha) {
      below = rest + pixel;
    } else {  // light: it may exceed what a channel holds
      const auto sum = [&](int shift) { return std::min<Pixel>(255, (rest >> shift & 255) + (pixel >> shift & 255)); };
      below = (rest & 0xff000000) | sum(16) << 16 | sum(8) << 8 | sum(0);
    }
  }
}

class Ink {
 public:
  explicit Ink(const DrawList::Vertex& v)
      : pixel_(static_cast<Pixel>(v.a) << 24 | static_cast<Pixel>(v.r) << 16 | static_cast<Pixel>(v.g) << 8 | v.b),
        even_(v.a == v.r && v.r == v.g && v.g == v.b) {}
  bool isPlain() const { return pixel_ == ~Pixel(); }
  Pixel operator()(Pixel texel) const {
    if (isPlain() || texel == 0)
      return texel;
    const Pixel alpha = texel >> 24;
    if (texel == alpha * 0x01010101)  // white, as signs and icons are
      return scaled(pixel_, alpha);
    if (even_)
      return scaled(texel, pixel_ >> 24);
    const auto channel = [&](int shift) {
      const Pixel product = (texel >> shift & 255) * (pixel_ >> shift & 255) + 128;
      return (product + (product >> 8)) >> 8 << shift;
    };
    return channel(24) | channel(16) | channel(8) | channel(0);
  }

 private:
  Pixel pixel_;
  bool even_;
};

// Walks through a texture in steps of 1/65536 texel.
struct Walk {
  int u, v, stepU, stepV;
};
static int fixed(float texels) {  // rounded
  return static_cast<int>(static_cast<double>(texels) * 65536 + (texels < 0 ? -0.5 : 0.5));
}

static void fill(Pixel* to, int count, Pixel pixel) {
  if (pixel >> 24 == 255)
    std::fill_n(to, count, pixel);
  else if (pixel)
    for (; count > 0; --count, ++to)
      blend(*to, pixel);
}

// Along a row of the texture, as nearly everything goes. Stretched plates have long runs of one colour.
static void levelRow(Pixel* to, int count, const Bitmap& texture, Walk walk, const Ink& ink) {
  const int lastX = texture.width - 1, lastY = texture.height - 1, y = walk.v >> 16;
  const Pixel *above = texture.row(std::clamp(y, 0, lastY)), *below = texture.row(std::clamp(y + 1, 0, lastY));
  const Pixel part = static_cast<Pixel>(walk.v) >> 8 & 255;
  const auto column = [&](int x) {
    const int inside = std::clamp(x, 0, lastX);
    return above[inside] == below[inside] ? above[inside] : mixed(above[inside], below[inside], part);
  };
  while (count > 0) {
    int x = walk.u >> 16;
    const Pixel left = column(x), right = column(x + 1);
    int run = 1;  // how many pixels lie between these two columns, or between many that are the same
    if (walk.stepU == 0) {
      run = count;
    } else if (walk.stepU > 0 && walk.stepU < 65536) {
      while (left == right && x < lastX && column(x + 2) == left)
        ++x;
      run = std::min(count, (((x + 1) << 16) - walk.u + walk.stepU - 1) / walk.stepU);
    }
    if (left == right) {
      fill(to, run, ink(left));
      walk.u += walk.stepU * run;
    } else {
      for (int i = 0; i < run; ++i, walk.u += walk.stepU)
        blend(to[i], ink(mixed(left, right, static_cast<Pixel>(walk.u) >> 8 & 255)));
    }
    to += run;
    count -= run;
  }
}
static void slantedRow(Pixel* to, int count, const Bitmap& texture, Walk walk, const Ink& ink) {
  const int lastX = texture.width - 1, lastY = texture.height - 1;
  for (; count > 0; --count, ++to, walk.u += walk.stepU, walk.v += walk.stepV) {
    const int x = walk.u >> 16, y = walk.v >> 16;
    const int x0 = std::clamp(x, 0, lastX), x1 = std::clamp(x + 1, 0, lastX);
    const Pixel *above = texture.row(std::clamp(y, 0, lastY)), *below = texture.row(std::clamp(y + 1, 0, lastY));
    const Pixel partX = static_cast<Pixel>(walk.u) >> 8 & 255, partY = static_cast<Pixel>(walk.v) >> 8 & 255;
    blend(*to, ink(mixed(mixed(above[x0], above[x1], partX), mixed(below[x0], below[x1], partX), partY)));
  }
}
// Pixel by pixel, as grounds and large pictures go: mostly opaque or clear, which shows for eight at once.
static void copyRow(Pixel* to, int count, const Pixel* from) {
  constexpr std::uint64_t kOpaque = 0xff000000ff000000;
  for (; count >= 8; count -= 8, to += 8, from += 8) {
    std::uint64_t pairs[4];
    std::memcpy(pairs, from, sizeof pairs);
    if ((pairs[0] & pairs[1] & pairs[2] & pairs[3] & kOpaque) == kOpaque)
      std::memcpy(to, pairs, sizeof pairs);
    else if (pairs[0] | pairs[1] | pairs[2] | pairs[3])
      for (int i = 0; i < 8; ++i)
        blend(to[i], from[i]);
  }
  for (int i = 0; i < count; ++i)
    blend(to[i], from[i]);
}
// `count` pixels of a row of `all`, after those that are skipped.
static void row(Pixel* to, int all, int skipped, int count, const Bitmap& texture, Walk walk, const Ink& ink,
                bool smooth) {
  // Does each pixel fall on one texel, along the texture or, for a picture on its side, across it?
  constexpr int slack = 1 << 11;  // so little beside the middle of a texel is not seen
  const int along = (walk.stepU + 32768) >> 16, across = (walk.stepV + 32768) >> 16;
  const auto isWhole = [](int value) { return ((value + slack) & 0xffff) < 2 * slack; };
  const bool exact = std::abs(along) + std::abs(across) == 1 && isWhole(walk.u) && isWhole(walk.v) &&
                     std::abs(walk.stepU - along * 65536) * all < slack &&
                     std::abs(walk.stepV - across * 65536) * all < slack;
  walk.u += walk.stepU * skipped;
  walk.v += walk.stepV * skipped;
  if (smooth && !exact)
    return walk.stepV == 0 ? levelRow(to, count, texture, walk, ink) : slantedRow(to, count, texture, walk, ink);
  const int lastX = texture.width - 1, lastY = texture.height - 1;
  walk.u += 32768;  // to the nearest texel
  walk.v += 32768;
  const auto isInside = [&](int x, int y) { return x >= 0 && x <= lastX && y >= 0 && y <= lastY; };
  const int x = walk.u >> 16, y = walk.v >> 16;
  if (!exact || !isInside(x, y) || !isInside(x + along * (count - 1), y + across * (count - 1))) {
    for (; count > 0; --count, ++to, walk.u += walk.stepU, walk.v += walk.stepV)
      blend(*to, ink(texture.row(std::clamp(walk.v >> 16, 0, lastY))[std::clamp(walk.u >> 16, 0, lastX)]));
    return;
  }
  const Pixel* from = texture.row(y) + x;
  if (along == 1 && ink.isPlain())
    return copyRow(to, count, from);
  for (const int step = along + across * texture.width; count > 0; --count, ++to, from += step)
    blend(*to, ink(*from));
}

static int firstPixel(float edge) { return static_cast<int>(std::ceil(edge - 0.5f)); }  // whose middle lies behind it

void paintQuad(const DrawList::Vertex* q, const DrawList::Call& call, Bitmap& onto, const Bitmap::Area& within) {
  const auto [top, bottom] = std::minmax({q[0].y, q[1].y, q[2].y, q[3].y});
  if (bottom <= static_cast<float>(within.y) || top >= static_cast<float>(within.y + within.height))
    return;  // most quads are elsewhere
  const int firstRow = std::max(within.y, firstPixel(top));
  const int endRow = std::min(within.y + within.height, firstPixel(bottom));
  if (firstRow >= endRow)
    return;
  const Bitmap& texture = *call.texture;
  // How the texture goes along with the pixels, from three corners that are not in a line.
  const auto cross = [&](int i, int j) {
    return (q[i].x - q[0].x) * (q[j].y - q[0].y) - (q[j].x - q[0].x) * (q[i].y - q[0].y);
  };
  const int i = std::abs(cross(1, 2)) >= std::abs(cross(2, 3)) ? 1 : 2, j = i + 1;
  const float area = cross(i, j);
  if (area == 0)
    return;
  const auto slope = [&](float DrawList::Vertex::* of, float DrawList::Vertex::* other, float size) {
    const float a = (q[i].*of - q[0].*of) * size, b = (q[j].*of - q[0].*of) * size;
    return (a * (q[j].*other - q[0].*other) - b * (q[i].*other - q[0].*other)) / area;
  };
  using V = DrawList::Vertex;
  const auto wide = static_cast<float>(texture.width), tall = static_cast<float>(texture.height);
  const float uPerX = slope(&V::u, &V::y, wide), uPerY = -slope(&V::u, &V::x, wide);
  const float vPerX = slope(&V::v, &V::y, tall), vPerY = -slope(&V::v, &V::x, tall);

  const auto reach = [&](float middle) {  // of a row
    float left = 1e9f, right = -1e9f;
    for (int k = 0; k < 4; ++k) {
      const V &a = q[k], &b = q[(k + 1) % 4];
      if ((a.y <= middle) != (b.y <= middle)) {
        const float x = a.x + (middle - a.y) * (b.x - a.x) / (b.y - a.y);
        left = std::min(left, x);
        right = std::max(right, x);
      }
    }
    return std::pair(left, right);
  };
  auto [left, right] = std::minmax({q[0].x, q[1].x, q[2].x, q[3].x});
  bool isUpright = true;
  for (int k = 0; k < 4; ++k)
    isUpright = isUpright && (q[k].x == q[(k + 1) % 4].x || q[k].y == q[(k + 1) % 4].y);
  const Ink ink(q[0]);
  for (int y = firstRow; y < endRow; ++y) {
    const float middle = static_cast<float>(y) + 0.5f;
    if (!isUpright)
      std::tie(left, right) = reach(middle);
    const int first = std::max(0, firstPixel(left)), end = std::min(onto.width, firstPixel(right));
    const int begin = std::max(first, within.x), count = std::min(end, within.x + within.width) - begin;
    if (count <= 0)
      continue;
    const float dx = static_cast<float>(first) + 0.5f - q[0].x, dy = middle - q[0].y;
    const Walk walk{.u = fixed(q[0].u * wide + dx * uPerX + dy * uPerY - 0.5f),
                    .v = fixed(q[0].v * tall + dx * vPerX + dy * vPerY - 0.5f),
                    .stepU = fixed(uPerX),
                    .stepV = fixed(vPerX)};
    row(onto.row(y) + begin, end - first, begin - first, count, texture, walk, ink, call.smooth);
  }
}

void paint(const DrawList& list, Bitmap& onto) {
  constexpr int rows = 32;  // at a time: all that lies over one another there is painted while it is in the cache
  for (int y = 0; y < onto.height; y += rows)
    for (const auto& call : list.calls())
      for (std::uint32_t first = call.first; first < call.end; first += 4)
        paintQuad(&list.vertices()[first], call, onto, {0, y, onto.width, std::min(rows, onto.height - y)});
}
std::shared_ptr<Bitmap> picture(const DrawList& list) {
  auto bitmap = std::make_shared<Bitmap>(list.width(), list.height());
  std::fill(bitmap->row(0), bitmap->row(bitmap->height), 0xff000000);
  paint(list, *bitmap);
  return bitmap;
}
}  // namespace eng
