#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class DebugRoomInfo : public eng::Component {  // stands on a room's object and leads a debugger from there to the room
  DESCRIBED(DebugRoomInfo)
 public:
  void SetRoom(GameServer::NetworkRoom& room) { _room = eng::Ref(&room); }
  GameServer::NetworkRoom* Room() const { return _room.get(); }

 private:
  eng::Ref<GameServer::NetworkRoom> _room;
};
class DebugRoomInfoManager : public DebugTool {  // gives one to every new room, while it is active
  DESCRIBED(DebugRoomInfoManager)
 protected:
  void becameActive() override;
};

CLASS(DebugRoomInfo, eng::Component) {}
CLASS(DebugRoomInfoManager, eng::Component) {}

void DebugRoomInfoManager::becameActive() {
  if (auto* rooms = eng::Engine::current().first<GameServer::RoomManager>())
    on(rooms->EventRoomCreate,
       [](const eng::Ref<GameServer::NetworkRoom>& room) { room->object().add<DebugRoomInfo>().SetRoom(*room); });
}
}  // namespace Quarnel::Menu
