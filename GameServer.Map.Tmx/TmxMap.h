// Maps and tile sets as the Tiled editor writes them in JSON. Matches need only a part of it.
#pragma once
#include "Engine/Data/Json.h"

namespace Quarnel::GameServer {
struct TmxPropertyType {  // the types of the editor's properties
  static constexpr auto Int = "int", Float = "float", Bool = "bool", Color = "color", File = "file", Object = "object",
                        Class = "class";
};
struct TmxProperty {
  std::string name, type;
  eng::JsonValue value;
};
struct TmxTile {
  std::int32_t id = 0;
  std::vector<TmxProperty> properties = {};
  std::string type = {};
};
struct TmxTileSet {
  std::int32_t firstgid = 1;
  std::string source = {};  // empty: the tile set stands in the map itself; else the file that holds all but `firstgid`
  std::int32_t imagewidth = 0, imageheight = 0, tilewidth = 0, tileheight = 0;
  std::vector<TmxTile> tiles = {};
  std::int32_t columns = 0, margin = 0, spacing = 0, tilecount = 0;
  std::string image = {}, name = {}, tiledversion = {}, type = {}, version = {};
};

enum class TmxLayerType : std::int32_t { tilelayer, objectgroup, imagelayer, group };
struct TmxObject {
  std::int32_t id = 0;
  std::string name = {}, type = {};
  bool point = false, visible = false;
  double x = 0, y = 0, width = 0, height = 0, rotation = 0;  // in pixels of the editor, and degrees
};
struct TmxLayer {
  TmxLayerType type = TmxLayerType::tilelayer;
  std::int32_t width = 0, height = 0;
  std::vector<std::uint32_t> data = {};  // row by row; the highest bits tell how a tile is flipped
  std::int32_t id = 0;
  std::string name = {};
  std::vector<TmxObject> objects = {};
};
struct TmxMap {
  std::string orientation = {};
  std::vector<TmxLayer> layers = {};
  std::vector<TmxTileSet> tilesets = {};
  std::int32_t width = 0, height = 0, tilewidth = 0, tileheight = 0;
};
}  // namespace Quarnel::GameServer
