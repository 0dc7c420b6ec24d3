// All replicated behaviours that have started on this client, by their exact class. `eng::the<NetworkClientManager>()`
#pragma once
#include <map>
#include "Engine/Reactive/Reactive.h"
#include "GameServer/Network/NetworkBehaviourExt.h"

namespace Quarnel::GameServer {
class NetworkClientManager {
 public:
  using Collection = eng::ListView<eng::Ref<NetworkBehaviourExt>>;
  // The same list at every call, also before the first object of the class. A base class has a list of its own, which
  // stays empty.
  const Collection& GetCollection(const eng::ClassInfo& type) { return _dict[&type]; }
  template <class T>
  const Collection& GetCollection() {
    return GetCollection(T::info());
  }
  void OnStartClient(NetworkBehaviourExt& behaviour) { _dict[&behaviour.type()].add(&behaviour); }
  void OnStopClient(NetworkBehaviourExt& behaviour) { _dict[&behaviour.type()].remove(&behaviour); }

 private:
  std::map<const eng::ClassInfo*, eng::List<eng::Ref<NetworkBehaviourExt>>> _dict;  // only for look-ups
};
}  // namespace Quarnel::GameServer
