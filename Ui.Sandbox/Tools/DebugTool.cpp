#include "Ui.Sandbox/Tools/DebugTool.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Input.h"

namespace Quarnel::Menu {
std::vector<GameServer::NetworkRoom*> DebugTool::Rooms() {
  std::vector<GameServer::NetworkRoom*> rooms;
  if (const auto* manager = eng::Engine::current().first<GameServer::RoomManager>())
    for (auto& [id, room] : manager->GetRooms())
      if (room)
        rooms.push_back(room.get());
  return rooms;
}
GameServer::NetworkRoom& DebugTool::FirstRoom() {
  const auto rooms = Rooms();
  return rooms.empty() ? throw std::runtime_error("this process has no room") : *rooms[0];
}
eng::Vec3 DebugTool::WorldUnderMouse() {
  auto* camera = eng::Engine::current().first<eng::Camera>();
  return camera ? camera->toWorld(eng::the<eng::Input>().pointer()) : eng::Vec3();
}
}  // namespace Quarnel::Menu
