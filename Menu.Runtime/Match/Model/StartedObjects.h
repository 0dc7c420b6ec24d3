#pragma once
#include "GameServer/Network/NetworkClientManager.h"

namespace Quarnel::Menu {
// Calls `begin(object, subscriptions)` for each replicated object of exactly this class that starts on this client from
// now on. The subscriptions end when it stops.
template <class T, class F>
void WhileStarted(eng::Subscriptions& owner, F begin) {
  eng::the<GameServer::NetworkClientManager>().GetCollection<T>().whileIn(
      owner,
      [begin = std::move(begin)](const eng::Ref<GameServer::NetworkBehaviourExt>& object,
                                 eng::Subscriptions& whileStarted) { begin(static_cast<T&>(*object), whileStarted); });
}
}  // namespace Quarnel::Menu
