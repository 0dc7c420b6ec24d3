/*
 * Builds maps from parsed Tiled data: tile sets become tables of tile meanings, the first tile
 * layer becomes the grid, and the result is then compared with its source to log what was lost. A
 * cache in front keeps each built map under its name. The ready-made catalogue stacks that cache
 * on the service, a repository cache, the JSON parser and the files, and a request passes through
 * them in this order.
 */
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include <algorithm>
#include "Engine/Base/Log.h"
#include "GameServer.Map.Tmx/MapTileReader.h"
#include "GameServer.Map.Tmx/ResourceBasedTmxRepository.h"

namespace Quarnel::GameServer {
static MapTileSet toTileSet(std::int32_t firstGid, const TmxTileSet& set) {
  MapTileSet result{.FirstGid = firstGid,
                    .ImageWidth = set.imagewidth,
                    .ImageHeight = set.imageheight,
                    .TileWidth = set.tilewidth,
                    .TileHeight = set.tileheight};
  for (const TmxTile& tile : set.tiles) {
    // The assignment resets the tile first, so an id listed twice keeps only the properties of its
    // last entry.
    MapTile& read = result.Tiles[tile.id] = {.Id = tile.id};
    for (const TmxProperty& property : tile.properties)
      SetTileProperty(read, property.name, property.value);
  }
  return result;
}
static MapLayer toLayer(const TmxMap& map) {
  // Tiled keeps flip flags in the top bits of an id. A cell of 0x80000005 becomes 0 here, as it
  // would be negative in the signed grid; 0x40000005 stays as it is and matches no ordinary tile.
  constexpr std::uint32_t flippedHorizontally = 0x80000000;
  const auto first = std::ranges::find(map.layers, TmxLayerType::tilelayer, &TmxLayer::type);
  if (first == map.layers.end())
    return {32, 32};
  MapLayer layer(first->width, first->height);
  std::ranges::transform(first->data, layer.Data.begin(),
                         [](std::uint32_t id) { return static_cast<std::int32_t>(id & flippedHorizontally ? 0 : id); });
  return layer;
}

// Tells a map's author why it looks other than in the editor.
static void warn(const std::string& mapName, const TmxMap& map, const MapInstance& result) {
  const auto layers = std::ranges::count(map.layers, TmxLayerType::tilelayer, &TmxLayer::type);
  if (layers != 1)
    eng::logWarning("Map {}: {} tile layers outside of groups; only the first one counts", mapName, layers);
  if (!map.orientation.empty() && map.orientation != "orthogonal")
    eng::logWarning("Map {}: {} maps are read as square grids", mapName, map.orientation);
  // Without a tile layer the search below would give `end()`, which must not be dereferenced.
  if (layers == 0)
    return;
  // These are the ids as the editor wrote them. In the finished layer a flipped tile is already 0
  // and would look like a cell left empty on purpose.
  const auto& ids = std::ranges::find(map.layers, TmxLayerType::tilelayer, &TmxLayer::type)->data;
  const MapLayer& layer = result.Layer();
  std::int32_t lost = 0, firstLost = 0;
  // Runs backwards so that `firstLost` ends at the lowest index: with cells 3 and 7 lost it is 7,
  // then 3.
  for (std::int32_t i = std::ssize(ids); i-- > 0;)
    if (const auto at = static_cast<std::size_t>(i); ids[at] && !result.TryGetTileById(layer.Data[at])) {
      ++lost;
      firstLost = i;
    }
  if (lost)
    eng::logWarning(
        "Map {}: {} cells are left empty, the first at {}: their tiles are flipped, or their tile set lists them with "
        "neither a class nor a property",
        mapName, lost, layer.IndexToPoint(firstLost).ToString());
}

std::shared_ptr<const MapInstance> MapInstanceService::CreateMap(const std::string& mapName) {
  const auto map = _repository->GetMap(mapName);
  std::vector<MapTileSet> tileSets;
  // A set without a source is embedded in the map and used directly. The first id is taken from
  // the map's entry in both cases, because each map numbers its sets itself.
  for (const TmxTileSet& set : map->tilesets)
    tileSets.push_back(toTileSet(set.firstgid, set.source.empty() ? set : *_repository->GetTileSet(set.source)));
  auto result = std::make_shared<const MapInstance>(toLayer(*map), std::move(tileSets));
  warn(mapName, *map, *result);
  return result;
}
void MapInstanceService::Prepare() {
  const auto names = GetAllMapNames();
  if (names.empty())
    return;
  const auto map = _repository->GetMap(names.front());
  // Asks only for the external sets of the first listed map; embedded ones came with the map.
  for (const TmxTileSet& set : map->tilesets)
    if (!set.source.empty())
      _repository->ReadTileSet(set.source).forget();
}

std::shared_ptr<const MapInstance> MapInstanceServiceCache::CreateMap(const std::string& mapName) {
  const auto known = _maps.find(mapName);
  // The right side of an assignment is evaluated first, so a `CreateMap` that throws leaves no
  // null entry in the cache and the next call tries again.
  return known != _maps.end() ? known->second : _maps[mapName] = _source->CreateMap(mapName);
}

MapInstanceServiceObject::MapInstanceServiceObject()
    : MapInstanceServiceObject(std::make_shared<ResourceBasedTmxRepository>("Maps")) {}
MapInstanceServiceObject::MapInstanceServiceObject(std::shared_ptr<ITmxResourceRepository> resourceRepository)
    : MapInstanceServiceCache(std::make_shared<MapInstanceService>(std::make_shared<TmxMapRepositoryCache>(
          std::make_shared<TmxMapRepository>(std::move(resourceRepository), std::make_shared<TmxMapParserJson>())))) {}
}  // namespace Quarnel::GameServer
