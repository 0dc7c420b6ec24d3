// Maps and tile sets as the Tiled editor writes them in JSON, as far as matches need them.
#pragma once
#include "Engine/Data/Json.h"

namespace Quarnel::GameServer {
struct TmxProperty {
  std::string name;
  eng::JsonValue value;
};
struct TmxTile {
  std::int32_t id = 0;
  std::vector<TmxProperty> properties = {};
};
struct TmxTileSet {
  std::int32_t firstgid = 1;
  std::string source = {};  // empty: the tile set stands in the map itself; else the file that holds all but `firstgid`
  std::int32_t imagewidth = 0, imageheight = 0, tilewidth = 0, tileheight = 0;
  std::vector<TmxTile> tiles = {};
};

enum class TmxLayerType : std::int32_t { tilelayer, objectgroup, imagelayer, group };
struct TmxLayer {
  TmxLayerType type = TmxLayerType::tilelayer;
  std::int32_t width = 0, height = 0;
  std::vector<std::uint32_t> data = {};  // row by row; the highest bits tell how a tile is flipped
};
struct TmxMap {
  std::string orientation = {};
  std::vector<TmxLayer> layers = {};
  std::vector<TmxTileSet> tilesets = {};
};
}  // namespace Quarnel::GameServer
