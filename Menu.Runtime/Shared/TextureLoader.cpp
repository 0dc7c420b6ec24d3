/*
 * Decodes pictures into bitmaps and, if Compress is set, packs them into blocks. Packing needs
 * sides that are multiples of four, so DecodeTexture first stretches others with ScaleAndCrop.
 * That halves a large source until it is near the wanted size, then blends four neighbouring
 * pixels for each pixel of the result.
 */
#include "Menu.Runtime/Shared/TextureLoader.h"
#include <algorithm>
#include <stdexcept>
#include "Engine/Draw/PackedBitmap.h"

namespace Quarnel::Menu {
using eng::Bitmap;

static std::uint32_t Mix(std::uint32_t a, std::uint32_t b, std::uint32_t share) {  // of b, in 256 parts
  const auto two = [share](std::uint32_t x, std::uint32_t y) {                     // channels at once
    // The mask leaves eight free bits above each channel, and both weights add up to 256, so no
    // product spills into the next channel. With share 64, 200 and 100 give (200 * 192 + 100 * 64)
    // >> 8 = 175.
    return ((x & 0x00ff00ff) * (256 - share) + (y & 0x00ff00ff) * share) >> 8 & 0x00ff00ff;
  };
  return two(a, b) | two(a >> 8, b >> 8) << 8;
}
struct Between {  // two neighbours, and how near the second one is
  int first, second;
  std::uint32_t share;
  Between(int place, int size, int from) {
    // Compares the centres of pixels, hence the halves. Place 1 of 4 in a row of 8 lies at 1.5 * 8
    // / 4 - 0.5 = 2.5: pixels 2 and 3, with share 128. The clamp keeps both neighbours inside at
    // the edges.
    const float at =
        std::clamp((static_cast<float>(place) + 0.5f) * static_cast<float>(from) / static_cast<float>(size) - 0.5f, 0.f,
                   static_cast<float>(from - 1));
    first = static_cast<int>(at);
    second = std::min(first + 1, from - 1);
    share = static_cast<std::uint32_t>((at - static_cast<float>(first)) * 256);
  }
};

Common::Texture TextureLoader::DecodeTexture(const std::string& bytes) {
  constexpr int kLargest = 1024;  // the largest place, in the hangar, has 940 pixels on a 4K screen
  std::shared_ptr<Bitmap> bitmap = eng::decodePicture(bytes, {.kept = kLargest});
  // A picture that can't be decoded comes back as null.
  if (!bitmap || !Compress)
    return bitmap;
  // Rounds up: 5 becomes 8, and 8 stays.
  const auto whole = [](int side) { return (side + 3) / 4 * 4; };  // blocks
  if (const int width = whole(bitmap->width), height = whole(bitmap->height);
      width != bitmap->width || height != bitmap->height)
    bitmap = ScaleAndCrop(*bitmap, width, height);
  return std::make_shared<eng::PackedBitmap>(*bitmap, CompressHighQuality);
}
std::shared_ptr<Bitmap> TextureLoader::ScaleAndCrop(const Bitmap& source, int width, int height,
                                                    std::optional<Bitmap::Area> crop) {
  // The area is measured in the scaled picture, not in the source.
  const Bitmap::Area area = crop.value_or(Bitmap::Area{0, 0, width, height});
  if (area.x < 0 || area.y < 0 || area.width < 1 || area.height < 1 || area.x + area.width > width ||
      area.y + area.height > height)
    throw std::invalid_argument("A picture can't be cropped to what lies outside of it");
  const Bitmap* from = &source;
  // From 1000 to 200 wide, with the height in proportion, it goes to 500 and 250, and stops there
  // because 250 is less than 400.
  while (from->width >= 2 * width && from->height >= 2 * height)  // else most of its pixels would not count
    from = from->half().get();
  auto scaled = std::make_shared<Bitmap>(area.width, area.height);
  for (int y = 0; y < area.height; ++y) {
    const Between rows(area.y + y, height, from->height);
    const std::uint32_t *above = from->row(rows.first), *below = from->row(rows.second);
    for (int x = 0; x < area.width; ++x) {
      const Between columns(area.x + x, width, from->width);
      scaled->row(y)[x] = Mix(Mix(above[columns.first], above[columns.second], columns.share),
                              Mix(below[columns.first], below[columns.second], columns.share), rows.share);
    }
  }
  return scaled;
}
}  // namespace Quarnel::Menu
