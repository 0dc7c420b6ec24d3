/*
 * Puts the end of a connection into words and builds the text of a server's address.
 */
#include "Engine/Transport/Transport.h"
#include <unistd.h>
#include <array>

namespace eng {
const char* nameOf(ConnectionEnd end) {
  // In the order of ConnectionEnd, whose number is the index.
  constexpr const char* names[] = {"left",          "timed out",      "refused",    "unreadable data",
                                   "too much data", "server stopped", "unreachable"};
  const auto i = static_cast<std::size_t>(end);
  return i < std::size(names) ? names[i] : "unknown";
}
std::string serverAddress(const std::string& scheme, std::string host, std::uint16_t port) {
  // One byte less than the array, so that a zero still ends a name that fills it.
  if (std::array<char, 256> name{}; host.empty() && ::gethostname(name.data(), name.size() - 1) == 0)
    host = name.data();
  if (host.find(':') != host.npos)
    host = "[" + host + "]";
  return scheme + "://" + host + ":" + std::to_string(port);
}
}  // namespace eng
