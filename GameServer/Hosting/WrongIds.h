#pragma once
#include <map>
#include "Engine/Net/NetServer.h"
#include "Engine/Transport/Strangers.h"

namespace Quarnel::GameServer {
// Strangers have few tries to guess a player's id: three on each connection, and thirty a minute in each network.
class WrongIds {
 public:
  static constexpr int kOfConnection = 3, kOfNetwork = 30;
  bool MayTry(const eng::NetConnection& from);  // no: not even a right id counts
  bool Add(const eng::NetConnection& from);     // and tells whether another one may follow
  void Forget(const eng::NetConnection& gone) { _ofConnection.erase(gone.number()); }

 private:
  static eng::Strangers::Network networkOf(const eng::NetConnection& connection);
  std::map<std::uint32_t, int> _ofConnection;
  std::map<eng::Strangers::Network, int> _ofNetwork;  // of this minute
  double _minuteEnds = 0;
};
}  // namespace Quarnel::GameServer
