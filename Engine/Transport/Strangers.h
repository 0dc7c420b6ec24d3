// Strangers: connections of which a server does not know yet whose they are. They have places of their own, so that
// they keep no player out, and each network has few of these. A place is free again once its connection is known: so a
// whole school gets in, one after the other.
#pragma once
#include <map>
#include <optional>
#include "Engine/Transport/Endpoint.h"

namespace eng {
struct Stranger {
  std::uint32_t connection;  // later ones have higher numbers
  Endpoint from;
};

class Strangers {
 public:
  static constexpr int kMost = 64;                     // of one network
  static constexpr std::size_t kPlaces = 1024;         // for those of all networks
  static constexpr std::size_t kLongestPacket = 4096;  // that one may send
  explicit Strangers(std::size_t places = kPlaces) : places_(places) {}

  using Network = std::array<std::uint8_t, 16>;  // an IPv4 address or an IPv6 /48, as much as one customer may get
  static Network networkOf(const Endpoint& e);

  bool full(const Endpoint& from) const;  // its network has too many: the next one has to wait
  // When all places are taken, the oldest makes room, and is told here. A network that has many of them makes room for
  // its own: a flood pushes out itself.
  std::optional<Stranger> enter(const Stranger& newcomer);
  void leave(std::uint32_t connection);  // nothing when it is none
  std::size_t size() const { return all_.size(); }

 private:
  int count(const Network& network) const;
  std::size_t places_;
  std::vector<Stranger> all_;      // by age
  std::map<Network, int> counts_;  // of those that have any
};
}  // namespace eng
