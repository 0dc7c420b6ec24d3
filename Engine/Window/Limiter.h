// Keeps many loud sounds at once from being cut off: turns the sum down while it is too loud, then slowly up again.
#pragma once
#include <cstddef>

namespace eng {
class Limiter {
 public:
  void apply(float* samples, std::size_t pairs);  // left and right in turn; full loudness is 1

 private:
  static constexpr float kLoudest = 0.9f;
  float peak_ = kLoudest;
};
}  // namespace eng
