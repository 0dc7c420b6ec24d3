// A picture in a quarter of its memory, and nearly as good: each block of 4 x 4 pixels has four colours, which lie on a
// line between two of its own, and four alphas. Drawing takes it like any other texture.
#pragma once
#include "Engine/Draw/Bitmap.h"

namespace eng {
class PackedBitmap final : public Texture {
 public:
  // Its sides must be multiples of 4. `fine` looks longer for the two colours of each block.
  explicit PackedBitmap(const Bitmap& of, bool fine = true);
  std::size_t bytes() const override { return blocks_.size() * sizeof(Block); }
  std::shared_ptr<const Bitmap> unpacked() const;  // the same one while anybody holds it

 private:
  struct Block {
    std::uint32_t from, to;         // the colours at both ends, with the least and the largest alpha
    std::uint32_t colours, alphas;  // of each pixel: how many thirds of the way
  };
  static Block pack(const std::uint32_t (&pixels)[16], bool fine);
  std::vector<Block> blocks_;
  mutable std::weak_ptr<const Bitmap> unpacked_;
};

// The pixels of a texture that has any.
std::shared_ptr<const Bitmap> bitmapOf(const std::shared_ptr<const Texture>& texture);
}  // namespace eng
