#include "GameServer/Network/NetworkTemplatePool.h"
#include <algorithm>
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetServer.h"

namespace Quarnel::GameServer {
InstancePool::~InstancePool() {
  if (!_idleParent)
    return;
  for (eng::SceneObject* instance : _idle)
    instance->destroy();
}
eng::SceneObject& InstancePool::Take() {
  auto& engine = eng::Engine::current();
  while (!_idle.empty()) {
    eng::SceneObject& instance = *_idle.back();
    _idle.pop_back();
    if (engine.isReusable(instance)) {
      engine.beginUse(instance);
      return instance;
    }
    instance.destroy();
  }
  eng::SceneObject& made = engine.makeInactive(*_of, _idleParent.get());
  made.name = fmt::format("{}_{}", made.name, ++_counter);
  return made;
}
void InstancePool::GiveBack(eng::SceneObject& instance) {
  if (std::ranges::find(_idle, &instance) != _idle.end())
    throw std::logic_error("'" + instance.path() + "' is in its pool already");
  auto& engine = eng::Engine::current();
  engine.endUse(instance);
  if (_idle.size() >= kMostIdle || !engine.isReusable(instance))
    return instance.destroy();
  if (_idleParent)
    instance.setParent(*_idleParent);
  _idle.push_back(&instance);
}

NetworkTemplatePool::NetworkTemplatePool() {
  auto& engine = eng::Engine::current();
  _poolParent = &engine.makeEmpty("poolParent", &engine.root());
}
InstancePool& NetworkTemplatePool::GetPool(const eng::Template& of) {
  auto it = _pools.find(&of);
  return it == _pools.end() ? throw std::runtime_error("prefab not registered: " + of.name) : *it->second;
}
eng::SceneObject& NetworkTemplatePool::Get(const eng::Template& of) {
  eng::SceneObject& instance = GetPool(of).Take();
  instance.setActive(true);
  return instance;
}
void NetworkTemplatePool::Release(const eng::Template& of, eng::SceneObject& instance) {
  if (eng::the<eng::NetServer>().active())
    GetPool(of).GiveBack(instance);
}
void NetworkTemplatePool::RegisterTemplate(const eng::Template& of) {
  _pools[&of] = std::make_unique<InstancePool>(of, *_poolParent);
  eng::the<eng::NetClient>().setInstances(
      of, {[this](const eng::Template& from) -> eng::SceneObject& { return GetPool(from).Take(); },
           [this, &of](eng::SceneObject& instance) {
             for (auto* other : instance.allBelow<eng::NetObject>())  // replicated by itself: it lives on
               if (&other->object() != &instance && other->object().isBelow(instance))
                 other->object().setParent(*instance.parent(), eng::Keep::World);
             for (auto* behaviour : instance.allBelow<NetworkBehaviourExt>())
               behaviour->Clear();
             GetPool(of).GiveBack(instance);
           }});
}
void NetworkTemplatePool::UnRegisterTemplate(const eng::Template& of) {
  eng::the<eng::NetClient>().setInstances(of, {});
  _pools.erase(&of);
}
}  // namespace Quarnel::GameServer
