/*
 * Holds a colour as four bytes, opaque white by default.
 */
#pragma once
#include <cstdint>

namespace eng {
struct Colour {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Colour&) const = default;
  Colour withAlpha(float alpha) const {  // 0 to 1
    // Rounded to the nearest step: 0.5 gives 128.
    return {r, g, b, static_cast<std::uint8_t>(alpha <= 0 ? 0 : alpha >= 1 ? 255 : alpha * 255 + 0.5f)};
  }
};
}  // namespace eng
