#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Bonuses/BonusContainerView.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"

namespace Quarnel::Menu {
class ClientBonusContainerManager : public eng::Component {  // a view for every bonus on the map
  DESCRIBED(ClientBonusContainerManager)
 protected:
  void created() override;

 private:
  void AttachView(GameServer::NetworkBonusContainer& container, eng::Subscriptions& whileStarted);
  const eng::Template* _viewTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
};

using GameServer::NetworkBonusContainer;

CLASS(ClientBonusContainerManager, eng::Component) { c.field("_viewTemplate", &Self::_viewTemplate); }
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
