#include "GameServer/Hosting/WrongIds.h"
#include "Common/ListExtensions.h"
#include "Engine/Base/Context.h"

namespace Quarnel::GameServer {
eng::Strangers::Network WrongIds::networkOf(const eng::NetConnection& connection) {
  return eng::Strangers::networkOf(eng::numericEndpoint(connection.address(), 0).value_or(eng::Endpoint()));
}
bool WrongIds::MayTry(const eng::NetConnection& from) {
  if (const double now = eng::Context::current().clock.realTime; now >= _minuteEnds) {
    _ofNetwork.clear();
    _minuteEnds = now + 60;
  }
  return Common::GetValueOrDefault(_ofConnection, from.number()) < kOfConnection &&
         Common::GetValueOrDefault(_ofNetwork, networkOf(from)) < kOfNetwork;
}
bool WrongIds::Add(const eng::NetConnection& from) {
  ++_ofConnection[from.number()];
  ++_ofNetwork[networkOf(from)];
  return MayTry(from);
}
}  // namespace Quarnel::GameServer
