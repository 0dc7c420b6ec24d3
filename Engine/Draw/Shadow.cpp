/*
 * Blurs the opacity of a picture into a soft white bitmap and remembers the results. Shadows::of()
 * first shrinks the wanted part to a coarse bitmap, gives that to shadowOf(), and works out which
 * rectangle the result covers when stretched. shadowOf() blurs along the rows and then along the
 * columns. Colours have no influence, as only alpha is read.
 */
#include "Engine/Draw/Shadow.h"
#include <algorithm>
#include <cmath>
#include "Engine/Draw/PackedBitmap.h"

namespace eng {
// Each value becomes the mean of those around it, up to `reach` away.
static void blur(std::vector<int>& line, std::vector<int>& result, int reach) {
  const int length = static_cast<int>(line.size());
  const auto at = [&](int i) { return i >= 0 && i < length ? line[static_cast<std::size_t>(i)] : 0; };
  // The window slides along, so a value costs the same for any reach. It lacks its right end at
  // first, which the loop adds. With reach 1, {0, 9, 0} becomes {3, 3, 3}; places outside the line
  // count as 0.
  int sum = 0;
  for (int i = -reach; i < reach; ++i)
    sum += at(i);
  for (int i = 0; i < length; ++i) {
    sum += at(i + reach);
    result[static_cast<std::size_t>(i)] = sum / (2 * reach + 1);
    sum -= at(i - reach);
  }
  // The two must be equally long, as they change roles for the next pass.
  line.swap(result);
}

std::shared_ptr<Bitmap> shadowOf(const Texture& texture, int radius) {
  const auto* bitmap = dynamic_cast<const Bitmap*>(&texture);
  if (!bitmap)
    return {};
  constexpr int times = 3, fine = 256;  // three times is nearly as good as a true bell curve
  // Rounded down, so that three passes stay within the border: radius 8 gives reach 2, 6 pixels in
  // all. Below 3 nothing is blurred. Counting in 1/256 keeps the loss from the repeated integer
  // divisions small.
  const int reach = radius / times;
  auto shadow = std::make_shared<Bitmap>(bitmap->width + 2 * radius, bitmap->height + 2 * radius);
  std::vector<int> values(static_cast<std::size_t>(shadow->width) * static_cast<std::size_t>(shadow->height));
  const auto value = [&](int x, int y) -> int& { return values[static_cast<std::size_t>(y * shadow->width + x)]; };
  for (int y = 0; y < bitmap->height; ++y)
    for (int x = 0; x < bitmap->width; ++x)
      value(x + radius, y + radius) = static_cast<int>(bitmap->row(y)[x] >> 24) * fine;

  // place(i, k) refers to value k of line i, so the same code serves rows and columns.
  const auto blurAll = [&](int lines, int length, auto place) {
    std::vector<int> line(static_cast<std::size_t>(length)), spare(line.size());
    for (int i = 0; i < lines; ++i) {
      for (int k = 0; k < length; ++k)
        line[static_cast<std::size_t>(k)] = place(i, k);
      for (int n = 0; n < times; ++n)
        blur(line, spare, reach);
      for (int k = 0; k < length; ++k)
        place(i, k) = line[static_cast<std::size_t>(k)];
    }
  };
  blurAll(shadow->height, shadow->width, [&](int y, int x) -> int& { return value(x, y); });
  blurAll(shadow->width, shadow->height, [&](int x, int y) -> int& { return value(x, y); });
  // Rounds to the nearest and copies the value into all four bytes: 128 becomes 0x80808080, which
  // is white where colours are multiplied by alpha.
  for (int y = 0; y < shadow->height; ++y)
    for (int x = 0; x < shadow->width; ++x)
      shadow->row(y)[x] = static_cast<std::uint32_t>((value(x, y) + fine / 2) / fine) * 0x01010101u;
  return shadow;
}

// The reference points into made_, so it holds only until a later call adds a shadow. The weak
// pointers keep no texture alive.
const Shadows::Shadow& Shadows::of(const std::shared_ptr<const Texture>& texture, const Rect& part) {
  const auto known = std::ranges::find_if(
      made_, [&](const Made& made) { return made.part == part && made.texture.lock() == texture; });
  if (known != made_.end())
    return known->shadow;
  std::erase_if(made_, [](const Made& made) { return made.texture.expired(); });
  // Entered before the pixels are looked for, so that a texture without any is remembered too,
  // with an empty shadow.
  Shadow& shadow = made_.emplace_back(texture, part).shadow;
  const auto bitmap = bitmapOf(texture);
  if (!bitmap)
    return shadow;
  constexpr float sharp = 64;  // pixels along the longer side
  constexpr int soft = 3;
  // A part of 200 x 100 gets ceil(200 / 64) = 4 and a coarse bitmap of 50 x 25.
  const int grain = std::max(1, static_cast<int>(std::ceil(std::max(part.width, part.height) / sharp)));
  const int left = static_cast<int>(part.x), top = bitmap->height - static_cast<int>(part.top());
  const int right = static_cast<int>(part.right()), bottom = bitmap->height - static_cast<int>(part.y);
  Bitmap coarse((right - left + grain - 1) / grain, (bottom - top + grain - 1) / grain);
  for (int y = 0; y < coarse.height; ++y)
    for (int x = 0; x < coarse.width; ++x) {
      std::uint32_t sum = 0;
      for (int v = top + y * grain; v < std::min(top + (y + 1) * grain, bottom); ++v)
        for (int u = left + x * grain; u < std::min(left + (x + 1) * grain, right); ++u)
          sum += bitmap->row(v)[u] >> 24;
      // Divided by the full square even where a block juts out over the part: half filled with
      // opaque pixels, it gets 8 * 255 / 16 = 127.
      coarse.row(y)[x] = sum / static_cast<std::uint32_t>(grain * grain) << 24;
    }
  shadow.bitmap = shadowOf(coarse, soft);
  const auto step = static_cast<float>(grain), wide = static_cast<float>(shadow.bitmap->width) * step,
             tall = static_cast<float>(shadow.bitmap->height) * step;
  // Hung from the upper edge, where the coarse rows begin. A height of 102 with grain 4 makes 26
  // rows, 32 with the borders: 128 high, 12 above the part and 14 below.
  shadow.covers = {part.x - soft * step, part.top() + soft * step - tall, wide, tall};
  return shadow;
}
}  // namespace eng
