#include "GameServer.Map.Core/MapInstance.h"

namespace Quarnel::GameServer {
MapInstance::MapInstance(MapLayer mapLayer, std::vector<MapTileSet> tileSets)
    : _layer(std::move(mapLayer)), _tileSets(std::move(tileSets)) {
  for (auto& set : _tileSets)  // the first set that knows an id counts
    for (auto& [id, tile] : set.Tiles) {
      if (id < 0 || id > 1'000'000)
        continue;
      const auto global = static_cast<std::size_t>(set.FirstGid + id);
      if (global >= _byId.size())
        _byId.resize(global + 1);
      if (!_byId[global])
        _byId[global] = &tile;
    }
}
}  // namespace Quarnel::GameServer
