#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Modes/NetworkFlagBaseObject.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"
#include "Menu.Runtime/Match/Modes/FlagBaseRender.h"

namespace Quarnel::Menu {
class ClientFlagBaseManager : public eng::Component {  // flies a team's flag on its base while one lies there
  DESCRIBED(ClientFlagBaseManager)
 protected:
  void created() override;

 private:
  const GameTeamViewSettings* _teamViewSettings = nullptr;  // set by the scene
};

using GameServer::NetworkFlagBaseObject;

CLASS(ClientFlagBaseManager, eng::Component) { c.field("_teamViewSettings", &Self::_teamViewSettings); }
void ClientFlagBaseManager::created() {
  WhileStarted<NetworkFlagBaseObject>(whileAlive(),
                                      [this](NetworkFlagBaseObject& base, eng::Subscriptions& whileStarted) {
                                        whileStarted.on(base.onHaveFlagChanged, [this, &base](bool haveFlag) {
                                          const auto* render = base.get<FlagBaseRender>();
                                          eng::SpriteRenderer* flag = render ? render->FlagSpriteRenderer() : nullptr;
                                          if (!flag)
                                            return;
                                          flag->setEnabled(haveFlag);
                                          if (haveFlag)
                                            flag->sprite = _teamViewSettings->GetTeamFlag(base.teamId());
                                        });
                                      });
}
}  // namespace Quarnel::Menu
