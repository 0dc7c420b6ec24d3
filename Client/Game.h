// The client's systems and its backend, one of each in an engine, found by their types:
//
//   Game::Get<GarageSystem>()->SelectTank(id);
//   co_await Game::Get<IGameClient>()->Game().RepairTankByUniqueIdAsync(id);
//
// The first request makes them all.
#pragma once
#include "Client/AbstractSystem.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Client {
class Game final : eng::Subscriptions {
 public:
  template <class T>
  static T* Get() {  // none when nothing is registered under T
    Instance();
    return eng::Context::current().serviceOrNone<T>();
  }
  static Game& Instance();

  // Makes them with this backend instead of the one that the settings choose.
  static Game& Build(std::unique_ptr<IGameClient> client);

  template <class T>
  void RegisterBean(std::unique_ptr<T> bean) {
    eng::Context::current().provide(std::move(bean));
  }
  template <class T>
  void RegisterSystem(std::unique_ptr<T> system) {
    AbstractSystem& added = *system;
    RegisterBean(std::move(system));
    if (_inited)
      added.OnInit();
    else
      _systems.push_back(&added);
  }

 private:
  Game() = default;
  void Init(std::unique_ptr<IGameClient> client);
  std::vector<AbstractSystem*> _systems;  // not initialised yet
  bool _inited = false;
};
}  // namespace Quarnel::Client
