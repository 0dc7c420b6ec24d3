/*
 * Turns a share of time into a share of the way. Both functions settle their ends by early
 * returns, so the formulas only have to hold strictly between 0 and 1.
 */
#include "Engine/Scene/Ease.h"
#include <numbers>

namespace eng {
static float bounce(float t) {
  constexpr float steep = 7.5625f, width = 1 / 2.75f;
  if (t < width)
    return steep * t * t;
  // Since steep * width * width is 1, the first arc ends at 1, and the later ones touch 1 at both
  // edges: at t = 2 * width, x is half a width, and 0.25 + 0.75 gives 1.
  const float hop = t < 2 * width ? 1.5f : t < 2.5f * width ? 2.25f : 2.625f;
  const float low = t < 2 * width ? 0.75f : t < 2.5f * width ? 0.9375f : 0.984375f;
  const float x = t - hop * width;
  return steep * x * x + low;
}
float eased(Ease ease, float t) {
  if (t <= 0)
    return 0;
  if (t >= 1)
    return 1;
  const float left = 1 - t;
  switch (ease) {
    case Ease::SlowDown: return 1 - left * left;
    case Ease::SpeedUp: return t * t;
    case Ease::Soft: return t < 0.5f ? 2 * t * t : 1 - 2 * left * left;
    case Ease::Linear: return t;
    case Ease::HardStop: return 1 - left * left * left * left * left;
    case Ease::HardStart: return t * t * t * t * t;
    // Goes beyond 1 once left falls below 1.70158 / 2.70158, about 0.63.
    case Ease::Overshoot: return 1 - left * left * (2.70158f * left - 1.70158f);
    case Ease::Elastic: {
      constexpr float period = 0.3f;
      return 1 + std::pow(2.0f, -10 * t) * std::sin((t - period / 4) * 2 * std::numbers::pi_v<float> / period);
    }
    case Ease::Bounce: return bounce(t);
  }
  return t;
}
float punched(float t, int vibrations, float elasticity) {
  if (t <= 0 || t >= 1)
    return 0;
  const float swing = (1 - t) * std::sin(t * static_cast<float>(vibrations) * std::numbers::pi_v<float>);
  return swing < 0 ? swing * elasticity : swing;
}
}  // namespace eng
