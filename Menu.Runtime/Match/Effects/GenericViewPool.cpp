#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(GenericViewPool, eng::Component) {}

GameServer::InstancePool& GenericViewPool::GetPool(const eng::Template& of) {
  auto& pool = _pools[&of];
  if (!pool)
    pool = std::make_unique<GameServer::InstancePool>(of, object());
  return *pool;
}
eng::SceneObject& GenericViewPool::Get(const eng::Template& of) {
  eng::SceneObject& instance = GetPool(of).Take();
  instance.setActive(true);
  return instance;
}
void GenericViewPool::Release(eng::SceneObject& instance) { GetPool(*instance.madeFrom()).GiveBack(instance); }
}  // namespace Quarnel::Menu
