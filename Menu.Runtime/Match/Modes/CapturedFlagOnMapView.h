#pragma once
#include "Engine/Ui/Image.h"
#include "GameServer/Modes/NetworkFlagCapturedBaseRoomObject.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"

namespace Quarnel::Menu {
class CapturedFlagOnMapView : public eng::Component {  // a ring that fills while a team takes the flag in it
  DESCRIBED(CapturedFlagOnMapView)
 public:
  void Bind(GameServer::NetworkFlagCapturedBaseRoomObject& zone);
  void UnBind();
  eng::Subscriptions onUnBind;
  GameServer::NetworkFlagCapturedBaseRoomObject* Zone() const { return _flagCapturedBaseRoom.get(); }

 private:
  eng::Part<eng::Image> _progressImage{this, "."};
  eng::Asset<GameTeamViewSettings> teamViewSettings{this, "match/TeamViews.xml"};
  eng::Ref<GameServer::NetworkFlagCapturedBaseRoomObject> _flagCapturedBaseRoom;
};
}  // namespace Quarnel::Menu
