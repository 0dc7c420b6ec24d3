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
  void Release(const eng::Template& of, eng::SceneObject& instance);  // an error when it is idle already

 private:
  GameServer::InstancePool& GetPool(const eng::Template& of);
  std::map<const eng::Template*, std::unique_ptr<GameServer::InstancePool>> _pools;  // only for look-ups
};
}  // namespace Quarnel::Menu
