#include "Menu.Runtime/Match/Map/FieldCamera.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/TileMapManager.h"

namespace Quarnel::Menu {
CLASS(FieldCamera, eng::Component) { c.beside<eng::Camera>(); }

void FieldCamera::created() {
  auto& maps = eng::the<GameServer::TileMapManager>();
  on(maps.onStartClient, [this](const auto&) { Look(); });
  on(maps.onStopClient, [this](const auto&) { Look(); });
  Look();
}
void FieldCamera::Look() {
  const auto& maps = eng::the<GameServer::TileMapManager>().LiveInstances();
  if (maps.empty()) {
    object().position = eng::Vec2{-1000, 0};
    return;
  }
  const eng::Vec2 size{static_cast<float>(maps.back()->Width()), static_cast<float>(maps.back()->Height())};
  object().position = eng::Vec2{size.x / 2, -size.y / 2};
  eng::Camera& camera = *get<eng::Camera>();
  camera.pixelsPerUnit = camera.reference.y / std::max(size.x, size.y);
}
}  // namespace Quarnel::Menu
