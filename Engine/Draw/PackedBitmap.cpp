/*
 * Packs bitmaps into blocks of 16 bytes for 16 pixels and unpacks them again for drawing. Each
 * block stores two end colours, and each pixel chooses one of four steps between them, once for
 * its colour and once for its alpha. `pack` and `unpacked` must compute these steps alike, which
 * is why both use `between`. `bitmapOf` hides the difference from those who draw.
 */
#include "Engine/Draw/PackedBitmap.h"
#include <algorithm>
#include <stdexcept>
#include <tuple>

namespace eng {
static int channel(std::uint32_t pixel, int shift) { return static_cast<int>(pixel >> shift & 255); }
// Leaves out the alpha, which is packed on its own.
static int distance(std::uint32_t a, std::uint32_t b) {  // of their colours, squared
  int sum = 0;
  for (const int shift : {0, 8, 16})
    sum += (channel(a, shift) - channel(b, shift)) * (channel(a, shift) - channel(b, shift));
  return sum;
}
// Mixes all four channels, rounded to the nearest: one third of the way from 10 to 40 is (20 + 40
// + 1) / 3 = 20.
static std::uint32_t between(std::uint32_t from, std::uint32_t to, int thirds) {
  std::uint32_t mixed = 0;
  for (const int shift : {0, 8, 16, 24})
    mixed |= static_cast<std::uint32_t>((channel(from, shift) * (3 - thirds) + channel(to, shift) * thirds + 1) / 3)
             << shift;
  return mixed;
}

PackedBitmap::Block PackedBitmap::pack(const std::uint32_t (&pixels)[16], bool fine) {
  // Green counts twice, as the eye sees it brightest. The darkest and the brightest pixel are a
  // quick guess for the two ends.
  const auto brightness = [](std::uint32_t p) { return channel(p, 0) + 2 * channel(p, 8) + channel(p, 16); };
  const auto [dark, bright] = std::ranges::minmax(pixels, {}, brightness);
  std::uint32_t from = dark, to = bright;
  // Compares all 120 pairs for the two colours farthest apart, and leaves the guess only for a
  // larger distance.
  if (fine)
    for (const std::uint32_t& a : pixels)
      for (const std::uint32_t* b = &a + 1; b != std::end(pixels); ++b)
        if (distance(a, *b) > distance(from, to))
          std::tie(from, to) = std::pair(a, *b);
  // The ends' upper bytes take the least and the largest alpha of the block, whichever pixels they
  // come from. Colours and alphas thus run along independent lines.
  const auto [clear, solid] = std::ranges::minmax(pixels, {}, [](std::uint32_t p) { return p >> 24; });
  Block block{(clear & 0xff000000) | (from & 0xffffff), (solid & 0xff000000) | (to & 0xffffff), 0, 0};
  const std::uint32_t steps[] = {block.from, between(block.from, block.to, 1), between(block.from, block.to, 2),
                                 block.to};
  const auto nearest = [&](auto apart) {
    return static_cast<std::uint32_t>(std::ranges::min_element(steps, {}, apart) - steps);
  };
  // Two bits for each pixel fill the 32 exactly; those of pixel 5 are bits 10 and 11. If two steps
  // are equally near, the first is taken.
  for (int i = 0; i < 16; ++i) {
    const std::uint32_t pixel = pixels[i];
    block.colours |= nearest([=](std::uint32_t step) { return distance(step, pixel); }) << 2 * i;
    block.alphas |= nearest([=](std::uint32_t step) { return std::abs(channel(step, 24) - channel(pixel, 24)); })
                    << 2 * i;
  }
  return block;
}
PackedBitmap::PackedBitmap(const Bitmap& of, bool fine) : Texture(of.width, of.height) {
  if (width % 4 || height % 4)
    throw std::invalid_argument("A picture can be packed only if its sides are multiples of 4");
  blocks_.reserve(static_cast<std::size_t>(width / 4) * static_cast<std::size_t>(height / 4));
  for (int y = 0; y < height; y += 4)
    for (int x = 0; x < width; x += 4) {
      std::uint32_t pixels[16];
      // Pixels go row by row: number 6 is in row 1, column 2 of its block.
      for (int i = 0; i < 16; ++i)
        pixels[i] = of.row(y + i / 4)[x + i % 4];
      blocks_.push_back(pack(pixels, fine));
    }
}

std::shared_ptr<const Bitmap> PackedBitmap::unpacked() const {
  // Only a weak pointer is kept, so the large bitmap goes when its last user does. `DrawList`
  // holds it in its calls for this picture and the next, which saves unpacking it each time.
  if (auto known = unpacked_.lock())
    return known;
  auto bitmap = std::make_shared<Bitmap>(width, height);
  const Block* block = blocks_.data();
  for (int y = 0; y < height; y += 4)
    for (int x = 0; x < width; x += 4, ++block) {
      const std::uint32_t steps[] = {block->from, between(block->from, block->to, 1),
                                     between(block->from, block->to, 2), block->to};
      for (int i = 0; i < 16; ++i) {
        // The blocks are read in the order in which the constructor wrote them, row by row.
        const std::uint32_t colour = steps[block->colours >> 2 * i & 3],
                            alpha = steps[block->alphas >> 2 * i & 3] >> 24;
        std::uint32_t& pixel = bitmap->row(y + i / 4)[x + i % 4] = alpha << 24;
        // Colour and alpha come from different steps and may not fit together: a channel of 200
        // with alpha 100 is cut to 100.
        for (const int shift : {0, 8, 16})  // a colour is multiplied by its alpha, so it is never larger
          pixel |= std::min(colour >> shift & 255, alpha) << shift;
      }
    }
  unpacked_ = bitmap;
  return bitmap;
}

std::shared_ptr<const Bitmap> bitmapOf(const std::shared_ptr<const Texture>& texture) {
  // A bitmap comes back as the same object, by which `DrawList::use` knows that nothing was
  // unpacked. Null, or a texture of another kind, gives null.
  if (auto bitmap = std::dynamic_pointer_cast<const Bitmap>(texture))
    return bitmap;
  const auto* packed = dynamic_cast<const PackedBitmap*>(texture.get());
  return packed ? packed->unpacked() : nullptr;
}
}  // namespace eng
