// The times of one engine, constant within a frame. Whoever owns the engine steps them, tests too.
#pragma once
#include <chrono>
#include <cstdint>

namespace eng {
using WallTime = std::chrono::system_clock::time_point;

struct Clock {
  double time = 0;       // seconds of the game, which `scale` stretches or stops
  double frameTime = 0;  // what the game's time has moved on since the frame before
  double realTime = 0;   // seconds since the engine started
  double scale = 1;
  std::uint64_t frame = 0;
  WallTime wall;  // the date; moves on with realTime

  // 100 ns steps that also move on within a frame, for limits on how long something may take. Tests set them.
  std::int64_t (*ticks)() = [] {
    using Tick = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
    return std::chrono::duration_cast<Tick>(std::chrono::steady_clock::now().time_since_epoch()).count();
  };
};
}  // namespace eng
