// Pools of replicated instances, one for each template. `eng::the<NetworkTemplatePool>()`
//
// On the server an owner takes an instance, spawns it, and after its unspawning clears it and gives it back. On a
// client the network does both.
#pragma once
#include <map>
#include "Engine/Scene/Engine.h"
#include "GameServer/Network/NetworkBehaviourExt.h"

namespace Quarnel::GameServer {
// Idle instances of any templates, the last one first. Instances are named after their template, with a number.
class InstancePool {
 public:
  explicit InstancePool(const eng::Template& of, eng::SceneObject& idleParent) : _of(&of), _idleParent(&idleParent) {}
  ~InstancePool();
  eng::SceneObject& Take();                   // inactive
  void GiveBack(eng::SceneObject& instance);  // an error when it is idle already

 private:
  static constexpr std::size_t kMostIdle = 10'000;  // more are destroyed
  const eng::Template* _of;
  eng::Ref<eng::SceneObject> _idleParent;
  std::vector<eng::SceneObject*> _idle;
  int _counter = 0;
};

class NetworkTemplatePool {
 public:
  NetworkTemplatePool();
  // Throws "prefab not registered: " and the template's name for one that is not: match/Match.xml lists them.
  template <class T>
  T& Get(const eng::Template& of) {
    return *Get(of).template get<T>();
  }
  eng::SceneObject& Get(const eng::Template& of);                     // active
  void Release(const eng::Template& of, eng::SceneObject& instance);  // only on the server; elsewhere nothing
  void RegisterTemplate(const eng::Template& of);  // anew: the idle instances of before are destroyed
  void UnRegisterTemplate(const eng::Template& of);

 private:
  InstancePool& GetPool(const eng::Template& of);
  eng::Ref<eng::SceneObject> _poolParent;
  std::map<const eng::Template*, std::unique_ptr<InstancePool>> _pools;  // only for look-ups
};
}  // namespace Quarnel::GameServer
