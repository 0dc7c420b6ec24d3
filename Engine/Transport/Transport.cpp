#include "Engine/Transport/Transport.h"

namespace eng {
const char* nameOf(ConnectionEnd end) {
  constexpr const char* names[] = {"left",          "timed out",      "refused",    "unreadable data",
                                   "too much data", "server stopped", "unreachable"};
  const auto i = static_cast<std::size_t>(end);
  return i < std::size(names) ? names[i] : "unknown";
}
}  // namespace eng
