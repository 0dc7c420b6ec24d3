// Signs as pictures: each is drawn once for its size and its place between two pixels, in the atlas of the pictures.
#pragma once
#include <cstdint>
#include <unordered_map>
#include "Engine/Draw/Fonts.h"
#include "Engine/Draw/Pictures.h"

namespace eng {
class Glyphs {
 public:
  static constexpr int kSteps = 4;  // places within a pixel
  struct Drawn {
    std::shared_ptr<const Bitmap> bitmap;  // none for a blank, and while the atlas is being read
    Rect part;
    float left = 0, bottom = 0;  // from the pen to its lower left corner, in pixels
  };
  explicit Glyphs(Pictures& pictures) : pictures_(pictures) {}
  const Drawn& get(const FontFile& file, std::uint32_t glyph, float pixels, int step);
  void clear() { drawn_.clear(); }  // when the pictures have another scale

 private:
  Pictures& pictures_;
  std::unordered_map<std::uint64_t, Drawn> drawn_;
};
}  // namespace eng
