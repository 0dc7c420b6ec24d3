// The random numbers of an engine: the same seed and the same questions give the same answers on every machine.
#pragma once
#include <array>
#include <cstdint>

namespace eng {
class Random {
 public:
  explicit Random(std::uint64_t seed = 1);
  std::uint64_t bits();
  int below(int end) { return between(0, end); }  // 0 when `end` is not above 0
  int between(int first, int end);                // from `first`, without `end`; `first` when there is none
  float between(float lowest, float highest);     // both included
  double fraction();                              // from 0, without 1
  bool chance(double probability) { return fraction() < probability; }

  template <class Items>
  auto& oneOf(Items& items) {  // of at least one
    return items[static_cast<std::size_t>(below(static_cast<int>(items.size())))];
  }

 private:
  std::array<std::uint64_t, 4> state_;
};
}  // namespace eng
