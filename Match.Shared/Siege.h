#pragma once
#include <cstdint>

namespace Quarnel::Match {
// The figures of a siege, whether the backend's stand-in orders it or nobody does. Among bots half of all sieges last
// more than two and a half minutes, and the winners shoot for 20 seconds at a base that nobody defends.
struct Siege {
  static constexpr std::int32_t BaseHealth = 12;       // hits that a base stands
  static constexpr std::int32_t TeamRespawnCount = 5;  // of all its tanks together
};
}  // namespace Quarnel::Match
