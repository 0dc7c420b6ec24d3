#pragma once
#include <cstdint>

namespace Quarnel::Match {
// The version of the match protocol. A match server admits only clients that speak its own.
struct NetworkVersion {
  static constexpr std::int32_t Version = 15;
};
}  // namespace Quarnel::Match
