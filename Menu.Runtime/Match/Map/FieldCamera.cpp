#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Group.h"
#include "GameServer/Rooms/TileMapManager.h"
#include "Menu.Runtime/Match/Map/ClientMapRendererManager.h"

namespace Quarnel::Menu {
// Makes its camera see the whole map, as large as fits, once all of it is painted. Before that, and between two
// matches, it looks away from what is left of the one and what is there already of the other, and the marks beside
// tanks are gone as well.
class FieldCamera : public eng::Component {
  DESCRIBED(FieldCamera)
 protected:
  void created() override;
  void update() override;

 private:
  void LookAway();
  void SetLooks(bool looks) {
    _looks = looks;
    _marks->alpha = looks ? 1.f : 0.f;
  }
  eng::Part<ClientMapRendererManager> _maps{this, "/Field"};
  eng::Part<eng::Group> _marks{this, "/Marks"};
  bool _looks = false;
};

CLASS(FieldCamera, eng::Component) { c.beside<eng::Camera>(); }

static const auto& Maps() { return eng::the<GameServer::TileMapManager>().LiveInstances(); }
static eng::Vec2 SizeOf(const GameServer::NetworkTileMap& map) {
  return {static_cast<float>(map.Width()), static_cast<float>(map.Height())};
}
void FieldCamera::created() {
  auto& maps = eng::the<GameServer::TileMapManager>();
  on(maps.onStartClient, [this](const auto&) { LookAway(); });
  on(maps.onStopClient, [this](const auto&) { LookAway(); });
  LookAway();
}
void FieldCamera::LookAway() {
  SetLooks(false);
  object().position = eng::Vec2{-1000, 0};
  if (Maps().empty())
    return;
  const eng::Vec2 size = SizeOf(*Maps().back());
  eng::Camera& camera = *get<eng::Camera>();
  camera.pixelsPerUnit = camera.reference.y / std::max(size.x, size.y);  // for this size the map is painted
}
void FieldCamera::update() {
  if (_looks || Maps().empty() || !_maps->AllPainted())
    return;
  SetLooks(true);
  const eng::Vec2 size = SizeOf(*Maps().back());
  object().position = eng::Vec2{size.x / 2, -size.y / 2};
}
}  // namespace Quarnel::Menu
