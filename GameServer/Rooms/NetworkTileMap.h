// The map of one room, with the tiles that were destroyed in it. Only the map's name and those tiles travel.
#pragma once
#include <memory>
#include "GameServer.Map.Core/MapInstance.h"
#include "GameServer.Records/MatchEnums.h"
#include "GameServer/Network/NetworkBehaviourExt.h"

namespace Quarnel::GameServer {
class NetworkTileMap : public NetworkBehaviourExt {
  DESCRIBED(NetworkTileMap)
 public:
  using Self_ = eng::Ref<NetworkTileMap>;
  eng::Sync<std::string> mapName;
  eng::Event<Self_> onStartClient, onRelease;

  void CreateMap(std::shared_ptr<const MapInstance> map);
  int Width() const { return _width; }  // in cells; 0 until there is a map
  int Height() const { return _height; }
  const std::shared_ptr<const MapInstance>& Map() const { return _map; }
  const MapLayer* Layer() const;
  const eng::SyncSet<std::int32_t>& RemovedLayerIndexes() const { return _removedLayerIndexes; }

  const MapTile* GetTileByPoint(Point point) const;  // none outside, where no tile is, and where it was destroyed
  bool IsInMap(Point p) const { return p.x >= 0 && p.x < _width && p.y >= 0 && p.y < _height; }
  bool ContainsRect(const RectInt& r) const {
    return r.x >= 0 && r.y >= 0 && r.xMax() <= _width && r.yMax() <= _height;
  }
  static Point ConvertWorldPositionToMapPoint(const eng::Vec3& world);  // halves go to the even cell
  static eng::Vec3 ConvertMapPointToWorldPosition(Point point) {
    return {static_cast<float>(point.x), static_cast<float>(-point.y)};
  }

  void RemoveTileByPoint(Point point);
  void ResetMap() { _removedLayerIndexes.clear(); }
  void RestoreRandomTile();  // any of those that were destroyed

  // Appends the cells whose tiles pass the filter, whether they still stand or not.
  template <class F>
  void GetAllPoints(std::vector<Point>& outPoints, F filter) const;
  // Appends where tanks of a team appear, or all tanks.
  void GetAllPointsToRespawn(std::vector<Point>& outPoints, std::optional<int> team) const;
  void Release() { onRelease(this); }

 protected:
  void created() override;
  void OnStartClientExt() override;

 private:
  void mark(std::int32_t index, bool removed);
  eng::SyncSet<std::int32_t> _removedLayerIndexes;
  std::vector<bool> _removed;  // follows it: whether the tile at an index was destroyed is asked all the time
  std::shared_ptr<const MapInstance> _map;
  int _width = 0, _height = 0;
};

template <class F>
void NetworkTileMap::GetAllPoints(std::vector<Point>& outPoints, F filter) const {
  const MapLayer* layer = Layer();
  for (int i = 0; i < _width * _height; ++i)
    if (const MapTile* tile = _map->TryGetTileById(layer->Data[static_cast<std::size_t>(i)]); tile && filter(*tile))
      outPoints.push_back({i % _width, i / _width});
}
}  // namespace Quarnel::GameServer
