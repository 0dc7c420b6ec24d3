/*
 * Moves the volume towards the wanted one by at most 1/7200 a pair: 0.15 seconds for the full
 * range.
 */
#include "Engine/Window/Fader.h"
#include <algorithm>

namespace eng {
void Fader::apply(float* samples, std::size_t pairs) {
  constexpr float step = 1 / (kSeconds * 48000);
  const float wanted = wanted_;
  for (float* s = samples; s != samples + 2 * pairs; s += 2) {
    now_ += std::clamp(wanted - now_, -step, step);
    s[0] *= now_;
    s[1] *= now_;
  }
}
}  // namespace eng
