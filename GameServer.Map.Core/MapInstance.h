// One map as it was drawn: a grid of tile ids, and what each id means. Nobody changes it once it is loaded, so all
// rooms that play it share it.
#pragma once
#include "GameServer.Map.Core/MapLayer.h"
#include "GameServer.Map.Core/MapTile.h"

namespace Quarnel::GameServer {
class MapInstance {
 public:
  MapInstance(MapLayer mapLayer, std::vector<MapTileSet> tileSets);
  MapInstance(const MapInstance&) = delete;
  const MapLayer& Layer() const { return _layer; }
  const std::vector<MapTileSet>& TileSets() const { return _tileSets; }

  // The tile of an id as layers hold it: that of the first tile set which lists it. None: there is no tile.
  const MapTile* TryGetTileById(std::int32_t id) const {
    return id >= 0 && id < std::ssize(_byId) ? _byId[static_cast<std::size_t>(id)] : Find(id);
  }

 private:
  const MapTile* Find(std::int32_t id) const;
  const MapLayer _layer;
  const std::vector<MapTileSet> _tileSets;
  std::vector<const MapTile*> _byId;  // the answers for usual ids: matches ask hundreds of times a frame
};
}  // namespace Quarnel::GameServer
