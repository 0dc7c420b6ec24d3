/*
 * Paints a draw list into a bitmap with the processor alone. `paint` goes down in bands and hands
 * each quad to `paintQuad`, which works out how texels follow pixels and which pixels of each row
 * are covered. `row` then chooses the cheapest way to sample that looks right, and the samples go
 * through `lay`, which tints them and blends them over what is there. Colours are already
 * multiplied by their alpha, so blending adds the upper one to what remains of the lower one.
 */
#include "Engine/Draw/Rasteriser.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <tuple>

namespace eng {
using Pixel = std::uint32_t;

// Two pixels at once, with 16 bits for each of their channels: any processor that this is built for has these.
using Two = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));
// Reads eight bytes, so there must be two pixels at `from`; the copy makes do with any alignment.
static Two load(const Pixel* from) {
  Bytes bytes;
  std::memcpy(&bytes, from, sizeof bytes);
  return __builtin_convertvector(bytes, Two);
}
// Keeps the low 8 bits of each channel, so values must be at most 255 or have all bits set.
static void store(Pixel* to, Two pixels) {
  const Bytes bytes = __builtin_convertvector(pixels, Bytes);
  std::memcpy(to, &bytes, sizeof bytes);
}
static Two both(std::uint16_t first, std::uint16_t second) {
  return Two{first, first, first, first, second, second, second, second};
}
// Divides by 255 without a division, for products up to 255 * 255: 65025 becomes 65153, then 65153
// + 254 = 65407, and that shifted by 8 is 255. Nothing overflows 16 bits on the way.
static Two partOf255(Two product) {  // rounded
  product += 128;
  return (product + (product >> 8)) >> 8;
}
static Two blended(Two below, Two above) {
  const Two alpha = __builtin_shufflevector(above, above, 3, 3, 3, 3, 7, 7, 7, 7);
  const Two sum = above + partOf255(below * (255 - alpha));
  // The comparison gives all ones where it holds. With alpha 0, 200 over 100 makes 300, which
  // turns into 65535 and is stored as 255.
  return sum | (sum > 255);  // light may exceed what a channel holds
}

class Ink {
 public:
  // The channels stand in the order of the bytes of a pixel. Their common bits are 255 only if
  // each of them is 255, and then tinting can be left out.
  explicit Ink(const DrawList::Vertex& v)
      : channels_{v.b, v.g, v.r, v.a, v.b, v.g, v.r, v.a}, plain_((v.b & v.g & v.r & v.a) == 255) {}
  bool isPlain() const { return plain_; }
  Two operator()(Two texels) const { return plain_ ? texels : partOf255(texels * channels_); }
  Pixel operator()(Pixel texel) const {
    Pixel pixels[2] = {texel, 0};
    store(pixels, (*this)(load(pixels)));
    return pixels[0];
  }

 private:
  Two channels_;
  bool plain_;
};

// Grounds and large pictures are mostly opaque or clear, which shows for eight pixels at once.
static void lay(Pixel* to, int count, const Pixel* from, const Ink& ink) {
  constexpr std::uint64_t opaque = 0xff000000ff000000;
  // Opaque pairs are copied if the ink is plain, since a tint could make them translucent. Pairs
  // that are wholly 0 change nothing; one with alpha 0 but some colour still adds light.
  const auto two = [&](Pixel* onto, const Pixel* texels) {
    std::uint64_t pair;
    std::memcpy(&pair, texels, sizeof pair);
    if (ink.isPlain() && (pair & opaque) == opaque)
      std::memcpy(onto, &pair, sizeof pair);
    else if (pair)
      store(onto, blended(load(onto), ink(load(texels))));
  };
  for (; count >= 8; count -= 8, to += 8, from += 8) {
    std::uint64_t pairs[4];
    std::memcpy(pairs, from, sizeof pairs);
    if (ink.isPlain() && (pairs[0] & pairs[1] & pairs[2] & pairs[3] & opaque) == opaque)
      std::memcpy(to, pairs, sizeof pairs);
    else if (pairs[0] | pairs[1] | pairs[2] | pairs[3])
      for (int i = 0; i < 8; i += 2)
        two(to + i, from + i);
  }
  for (; count >= 2; count -= 2, to += 2, from += 2)
    two(to, from);
  // An odd last pixel goes through buffers of two, so that nothing beyond the row is read or
  // written.
  if (count == 1) {
    Pixel last[2] = {*to, 0}, texels[2] = {*from, 0};
    two(last, texels);
    *to = last[0];
  }
}

// Walks through a texture in steps of 1/65536 texel.
struct Walk {
  // The upper 16 bits are the texel and the lower ones the way to the next: 2.25 texels are
  // 147456. Whole numbers stand for the middles of texels.
  int u, v, stepU, stepV;
};
// Reckons in double, as a float has too few digits for thousands of texels and 16 bits behind the
// point. The cast cuts towards zero, hence the half with the sign of the value.
static int fixed(float texels) {  // rounded
  return static_cast<int>(static_cast<double>(texels) * 65536 + (texels < 0 ? -0.5 : 0.5));
}

// `pixel` is already tinted. Opaque ones overwrite, and 0 leaves everything as it is.
static void fill(Pixel* to, int count, Pixel pixel) {
  if (pixel >> 24 == 255) {
    std::fill_n(to, count, pixel);
  } else if (pixel) {
    const Pixel pair[2] = {pixel, pixel};
    const Two above = load(pair);
    for (; count >= 2; count -= 2, to += 2)
      store(to, blended(load(to), above));
    if (count == 1) {
      Pixel last[2] = {*to, 0};
      store(last, blended(load(last), above));
      *to = last[0];
    }
  }
}

// The four texels around each pixel, as it walks.
class Around {
 public:
  Around(const Bitmap& texture, const Walk& walk)
      : texture_(texture), walk_(walk), lastX_(texture.width - 1), lastY_(texture.height - 1) {}
  std::uint16_t partX, partY;  // how near the right ones are, and the lower ones, in parts of 256
  Two above, below;
  // Takes the texels for the present place, then steps on. At 147456 x is 2 and `partX` is 64, a
  // quarter of the way to texel 3.
  void next() {
    const int x = walk_.u >> 16, y = walk_.v >> 16;
    partX = static_cast<std::uint16_t>(walk_.u >> 8 & 255);
    partY = static_cast<std::uint16_t>(walk_.v >> 8 & 255);
    walk_.u += walk_.stepU;
    walk_.v += walk_.stepV;
    // Right and lower neighbours must exist too, so the last column and row take the slower way.
    if (x >= 0 && x < lastX_ && y >= 0 && y < lastY_) {
      const Pixel* at = texture_.row(y) + x;
      above = load(at);
      below = load(at + texture_.width);
    } else {
      // Outside, the nearest edge texel is repeated. The shift rounds down, so -0.25 gives x = -1,
      // and both columns become 0.
      const int x0 = std::clamp(x, 0, lastX_), x1 = std::clamp(x + 1, 0, lastX_);
      const Pixel *upper = texture_.row(std::clamp(y, 0, lastY_)), *lower = texture_.row(std::clamp(y + 1, 0, lastY_));
      const Pixel pairs[2][2] = {{upper[x0], upper[x1]}, {lower[x0], lower[x1]}};
      above = load(pairs[0]);
      below = load(pairs[1]);
    }
  }

 private:
  const Bitmap& texture_;
  Walk walk_;
  int lastX_, lastY_;
};
// `part` goes from 0 for all of `a` to 255 for nearly all of `b`. The sum is at most 255 * 256 =
// 65280, which still fits 16 bits.
static Two mixed(Two a, Two b, Two part) { return (a * (256 - part) + b * part) >> 8; }
static Two firsts(Two a, Two b) { return __builtin_shufflevector(a, b, 0, 1, 2, 3, 8, 9, 10, 11); }
static Two seconds(Two a, Two b) { return __builtin_shufflevector(a, b, 4, 5, 6, 7, 12, 13, 14, 15); }

// Calls `sample(Pixel*)` for each two pixels.
template <class F>
static void layPairs(Pixel* to, int count, const Ink& ink, F sample) {
  // Must be even: for an odd count `sample` writes one pixel too many, which then still fits into
  // the line and is not laid. This happens only in the last block, so the walk of `sample` stays
  // in step until then.
  constexpr int most = 64;
  Pixel line[most];
  for (int done = 0; done < count; done += most) {
    const int now = std::min(most, count - done);
    for (int i = 0; i < now; i += 2)
      sample(line + i);
    lay(to + done, now, line, ink);
  }
}
static void slantedRow(Pixel* to, int count, const Bitmap& texture, const Walk& walk, const Ink& ink) {
  Around around(texture, walk);
  layPairs(to, count, ink, [&](Pixel* pair) {
    Two rows[2];
    std::uint16_t down[2];
    for (int i = 0; i < 2; ++i) {
      around.next();
      // Regroups upper and lower pairs into left and right ones, so that one mix gives the upper
      // and the lower colour of this pixel. The last mix then goes down for both pixels at once.
      rows[i] = mixed(firsts(around.above, around.below), seconds(around.above, around.below),
                      both(around.partX, around.partX));
      down[i] = around.partY;
    }
    store(pair, mixed(firsts(rows[0], rows[1]), seconds(rows[0], rows[1]), both(down[0], down[1])));
  });
}
// Along a row of the texture, as nearly everything goes.
static void levelRow(Pixel* to, int count, const Bitmap& texture, const Walk& walk, const Ink& ink) {
  Around around(texture, walk);
  layPairs(to, count, ink, [&](Pixel* pair) {
    Two columns[2];
    std::uint16_t right[2];
    for (int i = 0; i < 2; ++i) {
      around.next();
      // First down, then along, in the same order as `stretchedRow`, so that both round alike.
      columns[i] = mixed(around.above, around.below, both(around.partY, around.partY));
      right[i] = around.partX;
    }
    store(pair, mixed(firsts(columns[0], columns[1]), seconds(columns[0], columns[1]), both(right[0], right[1])));
  });
}
// The same where the texture is enlarged: stretched plates have long runs of one colour.
static void stretchedRow(Pixel* to, int count, const Bitmap& texture, Walk walk, const Ink& ink) {
  // Needs a `stepV` of 0 and a `stepU` that isn't negative: the two rows and the part between them
  // are worked out once for all pixels.
  const int lastX = texture.width - 1, lastY = texture.height - 1, y = walk.v >> 16;
  const Pixel *above = texture.row(std::clamp(y, 0, lastY)), *below = texture.row(std::clamp(y + 1, 0, lastY));
  const auto part = static_cast<std::uint16_t>(walk.v >> 8 & 255);
  // The colour of a column of the texture at the height of this row. Equal texels need no mixing,
  // which would give the same.
  const auto column = [&](int x) {
    const int inside = std::clamp(x, 0, lastX);
    if (above[inside] == below[inside])
      return above[inside];
    const Pixel upper[2] = {above[inside], 0}, lower[2] = {below[inside], 0};
    Pixel result[2];
    store(result, mixed(load(upper), load(lower), both(part, part)));
    return result[0];
  };
  while (count > 0) {
    int x = walk.u >> 16;
    const Pixel left = column(x), right = column(x + 1);
    int run = count;  // how many pixels lie between these two columns, or between many that are the same
    if (walk.stepU > 0) {
      // While the column after next is the same as well, the run grows across it.
      while (left == right && x < lastX && column(x + 2) == left)
        ++x;
      // Rounded up to the first pixel at or behind column x + 1: from 147456 in steps of 16384 to
      // 196608 there are 3, at 2.25, 2.5 and 2.75.
      run = std::min(count, (((x + 1) << 16) - walk.u + walk.stepU - 1) / walk.stepU);
    }
    if (left == right) {
      fill(to, run, ink(left));
      walk.u += walk.stepU * run;
    } else {
      const Pixel pairs[2][2] = {{left, left}, {right, right}};
      const Two from = load(pairs[0]), towards = load(pairs[1]);
      // Has its own `u`, because an odd run samples one pixel further; the outer walk advances by
      // exactly `run`.
      layPairs(to, run, ink, [&, u = walk.u](Pixel* pair) mutable {
        const auto next = [&] {
          const auto part = static_cast<std::uint16_t>(u >> 8 & 255);
          u += walk.stepU;
          return part;
        };
        const std::uint16_t first = next(), second = next();
        store(pair, mixed(from, towards, both(first, second)));
      });
      walk.u += walk.stepU * run;
    }
    to += run;
    count -= run;
  }
}
// `count` pixels of a row of `all`, after those that are skipped.
static void row(Pixel* to, int all, int skipped, int count, const Bitmap& texture, Walk walk, const Ink& ink,
                bool smooth) {
  // Does each pixel fall on one texel, along the texture or, for a picture on its side, across it?
  constexpr int slack = 1 << 11;  // so little beside the middle of a texel is not seen
  // The nearest whole steps: 1 or -1 along one axis and 0 along the other mean one texel for each
  // pixel, perhaps mirrored.
  const int along = (walk.stepU + 32768) >> 16, across = (walk.stepV + 32768) >> 16;
  const auto isWhole = [](int value) { return ((value + slack) & 0xffff) < 2 * slack; };
  // The start must lie within 1/32 texel of a middle, and the error of the steps must stay below
  // that over the whole row. A step of 65540 is 4 off: good for 400 pixels (1600 of 2048), but not
  // for 600 (2400).
  const bool exact = std::abs(along) + std::abs(across) == 1 && isWhole(walk.u) && isWhole(walk.v) &&
                     std::abs(walk.stepU - along * 65536) * all < slack &&
                     std::abs(walk.stepV - across * 65536) * all < slack;
  // Only after the choice above, which is so made for the whole row and doesn't depend on what is
  // skipped.
  walk.u += walk.stepU * skipped;
  walk.v += walk.stepV * skipped;
  if (smooth && !exact)
    return walk.stepV != 0                         ? slantedRow(to, count, texture, walk, ink)
           : walk.stepU >= 0 && walk.stepU < 32768 ? stretchedRow(to, count, texture, walk, ink)
                                                   : levelRow(to, count, texture, walk, ink);
  const int lastX = texture.width - 1, lastY = texture.height - 1;
  // The shift rounds down, so half a texel more gives the nearest one.
  walk.u += 32768;  // to the nearest texel
  walk.v += 32768;
  const auto isInside = [&](int x, int y) { return x >= 0 && x <= lastX && y >= 0 && y <= lastY; };
  const int x = walk.u >> 16, y = walk.v >> 16;
  // If the first and the last texel are inside, all between them are, and the row can be laid
  // straight from the texture.
  if (exact && along == 1 && isInside(x, y) && isInside(x + count - 1, y))
    return lay(to, count, texture.row(y) + x, ink);
  layPairs(to, count, ink, [&](Pixel* pair) {
    for (Pixel* one = pair; one != pair + 2; ++one, walk.u += walk.stepU, walk.v += walk.stepV)
      *one = texture.row(std::clamp(walk.v >> 16, 0, lastY))[std::clamp(walk.u >> 16, 0, lastX)];
  });
}

// A middle right on the edge counts as behind it: 2.5 gives pixel 2, and 2.6 gives 3. As ends are
// found in the same way, quads that share an edge leave no gap and paint no pixel twice.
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
  // Takes the larger of the triangles 0, 1, 2 and 0, 2, 3, since one may have collapsed. If both
  // have no area, there is nothing to paint and nothing to divide by.
  const int i = std::abs(cross(1, 2)) >= std::abs(cross(2, 3)) ? 1 : 2, j = i + 1;
  const float area = cross(i, j);
  if (area == 0)
    return;
  // Solves two linear equations, one for each of the two sides from corner 0. If u grows by 0.5
  // over 100 pixels to the right in a texture 200 wide, that is 1 texel for each pixel. For the
  // slope along y, the callers pass x and change the sign.
  const auto slope = [&](float DrawList::Vertex::* of, float DrawList::Vertex::* other, float size) {
    const float a = (q[i].*of - q[0].*of) * size, b = (q[j].*of - q[0].*of) * size;
    return (a * (q[j].*other - q[0].*other) - b * (q[i].*other - q[0].*other)) / area;
  };
  using V = DrawList::Vertex;
  const auto wide = static_cast<float>(texture.width), tall = static_cast<float>(texture.height);
  const float uPerX = slope(&V::u, &V::y, wide), uPerY = -slope(&V::u, &V::x, wide);
  const float vPerX = slope(&V::v, &V::y, tall), vPerY = -slope(&V::v, &V::x, tall);

  const auto reach = [&](float middle) {  // of a row
    // If no side crosses the row, these remain and give a negative count, so the row is left out.
    // They are small enough that the difference still fits an int.
    float left = 1e9f, right = -1e9f;
    for (int k = 0; k < 4; ++k) {
      const V &a = q[k], &b = q[(k + 1) % 4];
      // One end counts as above when it lies on the row, the other side does not, so a corner
      // isn't met twice, and level sides never get to the division.
      if ((a.y <= middle) != (b.y <= middle)) {
        const float x = a.x + (middle - a.y) * (b.x - a.x) / (b.y - a.y);
        left = std::min(left, x);
        right = std::max(right, x);
      }
    }
    return std::pair(left, right);
  };
  auto [left, right] = std::minmax({q[0].x, q[1].x, q[2].x, q[3].x});
  // If all sides are level or vertical, the outermost x hold for every row and needn't be looked
  // for again.
  bool isUpright = true;
  for (int k = 0; k < 4; ++k)
    isUpright = isUpright && (q[k].x == q[(k + 1) % 4].x || q[k].y == q[(k + 1) % 4].y);
  const Ink ink(q[0]);
  for (int y = firstRow; y < endRow; ++y) {
    const float middle = static_cast<float>(y) + 0.5f;
    if (!isUpright)
      std::tie(left, right) = reach(middle);
    // `first` is where the quad starts on the bitmap, `begin` where it starts within the area. The
    // walk is reckoned from `first`, so that a row comes out the same however the area cuts it.
    const int first = std::max(0, firstPixel(left)), end = std::min(onto.width, firstPixel(right));
    const int begin = std::max(first, within.x), count = std::min(end, within.x + within.width) - begin;
    if (count <= 0)
      continue;
    // From corner 0 to the middle of the first pixel. The half taken off below puts middles of
    // texels on whole numbers: pixel 10 of a quad that starts at 10 with u = 0, at its own size,
    // gets 0.5 - 0.5 = 0, just texel 0.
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
  // Within a band the quads keep the order of the list, so later ones lie on top. Bands don't
  // overlap, so the result is that of painting each quad whole.
  for (int y = 0; y < onto.height; y += rows)
    for (const auto& call : list.calls())
      for (std::uint32_t first = call.first; first < call.end; first += 4)
        paintQuad(&list.vertices()[first], call, onto, {0, y, onto.width, std::min(rows, onto.height - y)});
}
std::shared_ptr<Bitmap> picture(const DrawList& list) {
  auto bitmap = std::make_shared<Bitmap>(list.width(), list.height());
  // Starts with opaque black, and blending over an opaque pixel leaves it opaque.
  std::fill(bitmap->row(0), bitmap->row(bitmap->height), 0xff000000);
  paint(list, *bitmap);
  return bitmap;
}
}  // namespace eng
