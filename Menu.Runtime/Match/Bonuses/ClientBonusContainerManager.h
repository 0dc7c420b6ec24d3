#pragma once
#include "Menu.Runtime/Match/Bonuses/BonusContainerView.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"

namespace Quarnel::Menu {
class ClientBonusContainerManager : public eng::Component {  // a view for every bonus on the map
  DESCRIBED(ClientBonusContainerManager)
 protected:
  void created() override;

 private:
  void AttachView(GameServer::NetworkBonusContainer& container, eng::Subscriptions& whileStarted);
  const eng::Template* _viewTemplate = nullptr;  // these two: set by the scene
  eng::Ref<GenericViewPool> _pool;
};
}  // namespace Quarnel::Menu
