#include "Menu.Runtime/Match/Field/FieldCamera.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(FieldCamera, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.FieldCamera") { c.beside<eng::Camera>(); }

void FieldCamera::created() {
  auto& maps = eng::the<GameServer::TileMapManager>();
  on(maps.onStartClient, [this](const GameServer::TileMapManager::TileMapRef& map) { Show(*map); });
  if (!maps.LiveInstances().empty())
    Show(*maps.LiveInstances().back());
}
void FieldCamera::Show(const GameServer::NetworkTileMap& map) {
  eng::Camera& camera = *get<eng::Camera>();
  const eng::Vec2 size{static_cast<float>(map.Width()), static_cast<float>(map.Height())};
  object().position = eng::Vec2{size.x / 2, -size.y / 2};
  camera.pixelsPerUnit = camera.reference.y / std::max(size.x, size.y);
}
}  // namespace Quarnel::Menu
