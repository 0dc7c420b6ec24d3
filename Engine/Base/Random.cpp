/*
 * Spreads a seed over four words of state, from which each number is drawn through bits.
 */
#include "Engine/Base/Random.h"
#include <bit>

namespace eng {
Random::Random(std::uint64_t seed) {
  // The mixing is one-to-one and its four inputs differ, so the words can't all be zero, a state
  // that bits would never leave.
  for (auto& word : state_) {  // splitmix64 spreads the seed
    std::uint64_t z = seed += 0x9E3779B97F4A7C15;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    word = z ^ (z >> 31);
  }
}
std::uint64_t Random::bits() {  // xoshiro256++
  auto& [a, b, c, d] = state_;
  const std::uint64_t result = std::rotl(a + d, 23) + a, shifted = b << 17;
  c ^= a;
  d ^= b;
  b ^= c;
  a ^= d;
  c ^= shifted;
  d = std::rotl(d, 45);
  return result;
}
int Random::between(int first, int end) {
  if (end <= first)
    return first;
  // In 64 bits, as the distance may exceed an int.
  const auto count = static_cast<std::uint64_t>(static_cast<std::int64_t>(end) - first);
  // Scales 32 random bits to the range: half of 2^32 with a count of 6 gives 3.
  return static_cast<int>(first + static_cast<std::int64_t>((bits() >> 32) * count >> 32));
}
float Random::between(float lowest, float highest) {
  // 24 bits divided by 2^24 - 1, so that `highest` can be reached.
  return lowest + (highest - lowest) * (static_cast<float>(bits() >> 40) / 16777215.0f);
}
double Random::fraction() { return static_cast<double>(bits() >> 11) * 0x1p-53; }
}  // namespace eng
