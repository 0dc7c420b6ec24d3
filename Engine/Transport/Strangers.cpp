/*
 * Keeps newcomers in a vector sorted by connection number, beside a count per network that rises
 * in enter() and falls in leave(). enter() does not look at kMost itself; that is left to full().
 */
#include "Engine/Transport/Strangers.h"
#include <algorithm>

namespace eng {
Strangers::Network Strangers::networkOf(const Endpoint& e) {
  Network network = e.ip;
  // An IPv6 address keeps its first 6 bytes, which are 48 bits.
  if (!e.isIpv4())
    std::fill(network.begin() + 6, network.end(), std::uint8_t{0});
  return network;
}
int Strangers::count(const Network& network) const {
  const auto it = counts_.find(network);
  return it == counts_.end() ? 0 : it->second;
}
bool Strangers::full(const Endpoint& from) const { return count(networkOf(from)) >= kMost; }
std::optional<Stranger> Strangers::enter(const Stranger& newcomer) {
  const Network network = networkOf(newcomer.from);
  std::optional<Stranger> gone;
  if (all_.size() >= places_) {
    // With 1024 places, 16 of one network make it a flood.
    const bool isFlood = static_cast<std::size_t>(count(network)) >= std::max<std::size_t>(1, places_ / 64);
    gone =
        isFlood ? *std::ranges::find(all_, network, [](const Stranger& s) { return networkOf(s.from); }) : all_.front();
    leave(gone->connection);
  }
  all_.push_back(newcomer);
  ++counts_[network];
  return gone;
}
void Strangers::leave(std::uint32_t connection) {
  // A binary search works since newcomers join at the back with rising numbers.
  const auto it = std::ranges::lower_bound(all_, connection, {}, &Stranger::connection);
  if (it == all_.end() || it->connection != connection)
    return;
  const auto count = counts_.find(networkOf(it->from));
  if (--count->second == 0)
    counts_.erase(count);
  all_.erase(it);
}
}  // namespace eng
