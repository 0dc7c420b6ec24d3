#include "GameServer/Rooms/NetworkTileMap.h"
#include <cmath>
#include "Engine/Net/Describe.h"

namespace Quarnel::GameServer {
CLASS(NetworkTileMap, NetworkBehaviourExt) { c.sync(&Self::_removedLayerIndexes).sync(&Self::mapName); }

void NetworkTileMap::CreateMap(std::shared_ptr<const MapInstance> map) {
  _map = std::move(map);
  _width = _map->Layer().Width;
  _height = _map->Layer().Height;
  _removed.assign(static_cast<std::size_t>(_width * _height), false);
  for (const std::int32_t index : _removedLayerIndexes)
    mark(index, true);
}
const MapLayer* NetworkTileMap::Layer() const { return _map ? &_map->Layer() : nullptr; }

void NetworkTileMap::created() {
  whileAlive().on(_removedLayerIndexes.changes, [this](const eng::SyncChange<std::int32_t>& change) {
    if (change.did == eng::SyncDid::Clear)
      _removed.assign(_removed.size(), false);
    else
      mark(change.item, change.did == eng::SyncDid::Add);
  });
}
void NetworkTileMap::mark(std::int32_t index, bool removed) {
  if (index >= 0 && index < std::ssize(_removed))
    _removed[static_cast<std::size_t>(index)] = removed;
}
const MapTile* NetworkTileMap::GetTileByPoint(Point point) const {
  if (!IsInMap(point))
    return nullptr;
  const auto index = static_cast<std::size_t>(point.x + point.y * _width);
  return _removed[index] ? nullptr : _map->TryGetTileById(_map->Layer().Data[index]);
}
Point NetworkTileMap::ConvertWorldPositionToMapPoint(const eng::Vec3& world) {
  return {static_cast<std::int32_t>(std::nearbyint(world.x)), -static_cast<std::int32_t>(std::nearbyint(world.y))};
}
void NetworkTileMap::RemoveTileByPoint(Point point) {
  if (IsInMap(point))
    _removedLayerIndexes.add(point.x + point.y * _width);
}
void NetworkTileMap::RestoreRandomTile() {
  if (_removedLayerIndexes.size() > 0)
    _removedLayerIndexes.remove(*_removedLayerIndexes.begin());
}
void NetworkTileMap::GetAllPointsToRespawn(std::vector<Point>& outPoints, std::optional<int> team) const {
  const std::size_t first = outPoints.size();
  GetAllPoints(outPoints,
               [&](const MapTile& tile) { return tile.Respawn && tile.Pivot && (!team || tile.Team == *team); });
  for (std::size_t i = first; i < outPoints.size(); ++i)
    outPoints[i].y += 1;
}
void NetworkTileMap::OnStartClientExt() {
  NetworkBehaviourExt::OnStartClientExt();
  onStartClient(this);
}
}  // namespace Quarnel::GameServer
