#include "Ui.Sandbox/Tools/DebugRoomInfo.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"

namespace Quarnel::Menu {
CLASS(DebugRoomInfo, eng::Component) {}
CLASS(DebugRoomInfoManager, eng::Component) {}

void DebugRoomInfoManager::becameActive() {
  if (auto* rooms = eng::Engine::current().first<GameServer::RoomManager>())
    on(rooms->EventRoomCreate,
       [](const eng::Ref<GameServer::NetworkRoom>& room) { room->object().add<DebugRoomInfo>().SetRoom(*room); });
}
}  // namespace Quarnel::Menu
