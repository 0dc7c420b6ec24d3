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
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
};

using GameServer::NetworkFlagBaseObject;

CLASS(ClientFlagBaseManager, eng::Component) {}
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
