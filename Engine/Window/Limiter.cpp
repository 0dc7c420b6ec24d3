#include "Engine/Window/Limiter.h"
#include <algorithm>
#include <cmath>

namespace eng {
void Limiter::apply(float* samples, std::size_t pairs) {
  constexpr float release = 0.99994f;  // back within a third of a second at 48000 Hz
  for (float* s = samples; s != samples + 2 * pairs; s += 2) {
    peak_ = std::max({kLoudest, peak_ * release, std::abs(s[0]), std::abs(s[1])});
    s[0] *= kLoudest / peak_;
    s[1] *= kLoudest / peak_;
  }
}
}  // namespace eng
