// Connections of which a server does not know yet whose they are. Each network may have a few at a time, so that nobody
// can fill a server with them. Whoever is known counts no more: a school or a mobile network gets in, one after the
// other.
#pragma once
#include <algorithm>
#include <map>
#include "Engine/Transport/Endpoint.h"

namespace eng {
class Strangers {
 public:
  static constexpr int kMost = 64;                     // of one network
  static constexpr std::size_t kLongestPacket = 4096;  // that one may send

  using Network = std::array<std::uint8_t, 16>;  // an IPv4 address or an IPv6 /64, which is what one customer gets
  static Network networkOf(const Endpoint& e) {
    Network network = e.ip;
    if (!e.isIpv4())
      std::fill(network.begin() + 8, network.end(), std::uint8_t{0});
    return network;
  }

  bool full(const Network& network) const {
    const auto it = counts_.find(network);
    return it != counts_.end() && it->second >= kMost;
  }
  void enter(const Network& network) { ++counts_[network]; }
  void leave(const Network& network) {
    if (const auto it = counts_.find(network); it != counts_.end() && --it->second == 0)
      counts_.erase(it);
  }

 private:
  std::map<Network, int> counts_;  // of those that have any
};
}  // namespace eng
