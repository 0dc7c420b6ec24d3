// A texture with its pixels. Each is 0xAARRGGBB, its colours already multiplied by its alpha; rows go down from the
// top.
#pragma once
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Scene/Sprite.h"

namespace eng {
class Bitmap final : public Texture {
 public:
  Bitmap(int width, int height)  // clear; of a large one, only what is written to takes memory
      : Texture(width, height),
        pixels_(static_cast<std::uint32_t*>(
                    std::calloc(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), 4)),
                &std::free) {
    if (!pixels_)
      throw std::bad_alloc();
  }

  std::uint32_t* row(int y) { return pixels_.get() + static_cast<std::size_t>(y) * static_cast<std::size_t>(width); }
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
  std::unique_ptr<std::uint32_t, void (*)(void*)> pixels_;
  std::vector<Area> changes_;
  mutable std::shared_ptr<const Bitmap> half_;
};

struct PictureLimits {  // pixels on each side
  int read = 4096;      // a larger picture is refused before it takes any memory: a small file may hold a huge one
  int kept = 4096;      // a larger one comes smaller, by halves
};
// For photos that the player has chosen: the largest cameras take 200 megapixels.
constexpr PictureLimits kPhotos{.read = 20000, .kept = 4096};

// PNG or JPEG; none for anything else. Above the picture `free` more rows stay clear. Takes some hundredths of a second
// for each million pixels, so it is done beside the frame loop.
std::shared_ptr<Bitmap> decodePicture(std::string_view bytes, const PictureLimits& limits = {}, int free = 0);
std::uint32_t straight(std::uint32_t pixel);  // its colours without the alpha, as files and other programs have them
enum class PictureFormat { Png, Jpeg };       // PNG keeps every pixel, JPEG is small
std::string encodePicture(const Bitmap& bitmap, PictureFormat format = PictureFormat::Png);
}  // namespace eng
