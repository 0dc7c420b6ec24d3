// A texture with its pixels. Each is 0xAARRGGBB, its colours already multiplied by its alpha; rows go down from the
// top.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Scene/Sprite.h"

namespace eng {
class Bitmap final : public Texture {
 public:
  Bitmap(int width, int height)  // clear
      : Texture(width, height), pixels_(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

  std::uint32_t* row(int y) { return pixels_.data() + static_cast<std::size_t>(y) * static_cast<std::size_t>(width); }
  const std::uint32_t* row(int y) const { return const_cast<Bitmap*>(this)->row(y); }

  // After writing into pixels that somebody may have seen: copies elsewhere are brought up to date.
  struct Area {
    int x, y, width, height;
  };
  void changed(const Area& area) { changes_.push_back(area); }
  const std::vector<Area>& changes() const { return changes_; }

  // Half as wide and high, for pictures that are shown much smaller than they are. Made when it is first wanted, and
  // not for bitmaps that still change.
  const std::shared_ptr<const Bitmap>& half() const;

 private:
  std::vector<std::uint32_t> pixels_;
  std::vector<Area> changes_;
  mutable std::shared_ptr<const Bitmap> half_;
};

std::shared_ptr<Bitmap> decodePicture(std::string_view bytes);  // PNG or JPEG; none for anything else
std::string encodePicture(const Bitmap& bitmap);                // as PNG
}  // namespace eng
