#include "Menu.Runtime/Shared/Widgets/Portrait.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace Quarnel::Menu {
static constexpr int kSide = 208;                      // pixels: enough for the largest, 104 units, on a screen of 4K
static constexpr float kRound = 0.125f, kCut = 0.18f;  // of its side, as the pictures that come with the game have them

static bool IsInside(float x, float y) {  // both from 0 to 1, from the upper left corner
  if (x - y > 1 - kCut)
    return false;
  const float aside = std::max({kRound - x, x - 1 + kRound, 0.f}), beyond = std::max({kRound - y, y - 1 + kRound, 0.f});
  return (x > 0.5f && y < 0.5f) || std::hypot(aside, beyond) <= kRound;
}
static float Covered(int x, int y) {  // how much of a pixel lies inside
  constexpr int kParts = 4;
  int inside = 0;
  for (int i = 0; i < kParts * kParts; ++i)
    inside += IsInside((static_cast<float>(x) + (static_cast<float>(i % kParts) + 0.5f) / kParts) / kSide,
                       (static_cast<float>(y) + (static_cast<float>(i / kParts) + 0.5f) / kParts) / kSide);
  return static_cast<float>(inside) / (kParts * kParts);
}

std::shared_ptr<const eng::Bitmap> PortraitOf(const eng::Bitmap& photo) {
  const auto portrait = std::make_shared<eng::Bitmap>(kSide, kSide);
  const int side = std::min(photo.width, photo.height), left = (photo.width - side) / 2,
            top = (photo.height - side) / 2;
  const auto from = [&](int i) { return i * side / kSide; };
  const auto end = [&](int i) { return std::max(from(i + 1), from(i) + 1); };
  for (int y = 0; y < kSide; ++y)
    for (int x = 0; x < kSide; ++x) {
      std::array<float, 4> sum{};
      for (int row = from(y); row < end(y); ++row)
        for (int column = from(x); column < end(x); ++column)
          for (std::size_t i = 0; i < 4; ++i)
            sum[i] += static_cast<float>(photo.row(top + row)[left + column] >> (8 * i) & 255);
      const float share = Covered(x, y) / static_cast<float>((end(y) - from(y)) * (end(x) - from(x)));
      for (std::size_t i = 0; i < 4; ++i)
        portrait->row(y)[x] |= static_cast<std::uint32_t>(std::lround(sum[i] * share)) << (8 * i);
    }
  return portrait;
}
}  // namespace Quarnel::Menu
