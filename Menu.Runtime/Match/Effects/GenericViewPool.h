// Pools of what a match shows and nobody replicates, one for each template. They end with their scene.
#pragma once
#include <map>
#include "GameServer/Network/NetworkTemplatePool.h"

namespace Quarnel::Menu {
class GenericViewPool : public eng::Component {
  DESCRIBED(GenericViewPool)
 public:
  template <class T>
  T* Get(const eng::Template& of) {  // active; none when the template has no T
    return Get(of).template get<T>();
  }
  eng::SceneObject& Get(const eng::Template& of);
  void Release(eng::SceneObject& instance);     // an error when it is idle already
  auto Releasing(eng::SceneObject& instance) {  // does it later, for the end of an animation that may outlive the pool
    return [pool = eng::Ref(this), &instance] {
      if (pool)
        pool->Release(instance);
    };
  }

 private:
  GameServer::InstancePool& GetPool(const eng::Template& of);
  std::map<const eng::Template*, std::unique_ptr<GameServer::InstancePool>> _pools;  // only for look-ups
};
}  // namespace Quarnel::Menu
