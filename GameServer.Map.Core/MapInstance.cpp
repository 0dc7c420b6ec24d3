/*
 * Answers which tile an id means from a table of pointers into its own const tile sets, filled
 * once at construction.
 */
#include "GameServer.Map.Core/MapInstance.h"
#include <algorithm>

namespace Quarnel::GameServer {
MapInstance::MapInstance(MapLayer mapLayer, std::vector<MapTileSet> tileSets)
    : _layer(std::move(mapLayer)), _tileSets(std::move(tileSets)) {
  const std::int32_t highest = _layer.Data.empty() ? 0 : std::ranges::max(_layer.Data);
  // Ids above 65535 get no slot and are searched for at each question; a highest id of 40 makes 41
  // slots.
  _byId.resize(static_cast<std::size_t>(std::clamp(highest, 0, 0xFFFF)) + 1);
  for (std::size_t id = 0; id < _byId.size(); ++id)
    _byId[id] = Find(static_cast<std::int32_t>(id));
}
const MapTile* MapInstance::Find(std::int32_t id) const {
  for (const MapTileSet& set : _tileSets)
    if (id >= set.FirstGid)
      if (const auto tile = set.Tiles.find(id - set.FirstGid); tile != set.Tiles.end())
        return &tile->second;
  return nullptr;
}
}  // namespace Quarnel::GameServer
