#include "Menu.Runtime/Match/Bonuses/ClientBonusContainerManager.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
using GameServer::NetworkBonusContainer;

CLASS(ClientBonusContainerManager, eng::Component) {
  c.field("_viewTemplate", &Self::_viewTemplate).field("_pool", &Self::_pool);
}
void ClientBonusContainerManager::created() {
  WhileStarted<NetworkBonusContainer>(whileAlive(),
                                      [this](NetworkBonusContainer& container, eng::Subscriptions& whileStarted) {
                                        AttachView(container, whileStarted);
                                      });
}
void ClientBonusContainerManager::AttachView(NetworkBonusContainer& container, eng::Subscriptions& whileStarted) {
  auto& view = *_pool->Get<BonusContainerView>(*_viewTemplate);
  view.object().setParent(container.object());
  view.object().position = {};
  view.object().angle = 0;                     // the one before has turned with the tank that took it
  view.onDetach = [](BonusContainerView& v) {  // it may have to finish its move when the container is gone
    v.object().setParent(eng::Engine::current().scene(), eng::Keep::World);
  };
  view.onRelease = [release = _pool->Releasing(view.object())](BonusContainerView& v) {
    v.Clear();
    release();
  };
  view.Attach(container);
  whileStarted.atEnd([view = eng::Ref<BonusContainerView>(&view)] {
    if (view && view->BonusContainer()) {
      view->Detach();
      view->onRelease(*view);
    }
  });
}
}  // namespace Quarnel::Menu
