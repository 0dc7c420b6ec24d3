#include "GameServer/Modes/BaseCaptureRoomManager.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/PlacedObjects.h"

namespace Quarnel::GameServer {
CLASS(BaseCaptureRoomManager, eng::Component) { c.field("_baseRoomObjectTemplate", &Self::_baseRoomObjectTemplate); }

void BaseCaptureRoomManager::Init(NetworkRoom& room, const CaptureBaseSettings& settings) {
  _room = &room;
  _baseCaptureSettings = settings;
}
void BaseCaptureRoomManager::CreateBases() {
  const NetworkTileMap& map = *_room->TileMap();
  std::vector<Point> pivots;
  map.GetAllPoints(pivots, [](const MapTile& tile) { return tile.TeamBase && tile.Pivot; });
  for (int team = 1; team <= static_cast<int>(_room->teams.size()); ++team) {
    const auto its = std::ranges::find_if(pivots, [&](Point point) {
      const MapTile* tile = map.GetTileByPoint(point);
      return tile && tile->Team == team;
    });
    if (its != pivots.end())
      CreateBaseToMap(*its + Point{0, 1}, team);
  }
}
void BaseCaptureRoomManager::CreateBaseToMap(Point point, int team) {
  auto& base = TakeTo<NetworkBaseRoomObject>(*_baseRoomObjectTemplate, _room->object(), point);
  base.teamId = team;
  base.countBaseLive = _baseCaptureSettings.baseHealth;
  base.ofThisUse().on(base.onRelease, [this](const NetworkBaseRoomObject::Self_& b) {
    GiveBack(*_room, *_baseRoomObjectTemplate, *b);
  });
  _room->SpawnObject(base);
}
}  // namespace Quarnel::GameServer
