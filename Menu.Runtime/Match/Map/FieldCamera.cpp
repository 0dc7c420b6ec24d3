#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/TileMapManager.h"

namespace Quarnel::Menu {
// Makes its camera see the whole map, as large as fits. Between two matches it looks away from what is left of the one
// and what is there already of the other.
class FieldCamera : public eng::Component {
  DESCRIBED(FieldCamera)
 protected:
  void created() override;

 private:
  void Look();
};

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
