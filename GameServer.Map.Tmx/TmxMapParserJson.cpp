#include "GameServer.Map.Tmx/TmxMapParserJson.h"
#include <fmt/format.h>
#include <algorithm>
#include "GameServer.Map.Tmx/MapTileReader.h"

namespace Quarnel::GameServer::TmxMapParserJson {
using eng::JsonValue;
using eng::JsonView;

// Names of members are read without regard to case.
static void lowerNames(JsonValue& value) {
  if (auto* object = value.getIf<eng::JsonObject>())
    for (auto& [name, member] : *object)
      name = eng::lowered(name), lowerNames(member);
  else if (auto* array = value.getIf<eng::JsonArray>())
    for (JsonValue& item : *array)
      lowerNames(item);
}
static JsonValue documentIn(std::string_view json) {
  JsonValue document = JsonValue::parse(json);
  lowerNames(document);
  return document;
}
static std::vector<JsonView> listIn(JsonView owner, std::string_view member) {
  const auto list = owner.find(member);
  return list ? list->items() : std::vector<JsonView>();
}

static MapTileSet tileSetIn(JsonView json) {
  MapTileSet set{.ImageWidth = json.get("imagewidth", 0),
                 .ImageHeight = json.get("imageheight", 0),
                 .TileWidth = json.get("tilewidth", 0),
                 .TileHeight = json.get("tileheight", 0),
                 .Tiles = {}};
  for (const JsonView entry : listIn(json, "tiles")) {
    MapTile tile{.Id = entry["id"].as<std::int32_t>()};
    for (const JsonView property : listIn(entry, "properties"))
      if (const auto name = property.find("name")) {
        const auto value = property.find("value");
        SetTileProperty(tile, name->as<std::string>(), value ? value->value() : JsonValue());
      }
    set.Tiles[tile.Id] = std::move(tile);
  }
  return set;
}

static std::int32_t lengthIn(JsonView json, const char* member) {
  constexpr std::int32_t longest = 1000;
  const auto length = json.find(member);
  const std::int32_t cells = length ? length->as<std::int32_t>() : 0;
  if (cells < 0 || cells > longest)
    length->fail(fmt::format("{} cells, of 0 to {}", cells, longest));
  return cells;
}
static MapLayer layerIn(JsonView json) {
  if (json.find("chunks"))
    json.fail("an infinite map; give it a fixed size in the editor");
  MapLayer layer(lengthIn(json, "width"), lengthIn(json, "height"));
  const auto data = json.find("data");
  if (!data)
    return layer;
  if (data->value().is<std::string>())
    data->fail("encoded tiles; save the map with CSV as its tile layer format");
  const auto cells = data->items();
  if (cells.size() > layer.Data.size())
    data->fail(fmt::format("{} tiles for {} x {} cells", cells.size(), layer.Width, layer.Height));
  for (std::size_t i = 0; i < cells.size(); ++i) {
    const auto id = static_cast<std::int32_t>(cells[i].as<std::uint32_t>());
    layer.Data[i] = std::max(id, 0);  // below 0 stands the mark of a flipped tile
  }
  return layer;
}
static MapLayer firstTileLayerIn(JsonView map) {
  for (const JsonView layer : listIn(map, "layers")) {
    const auto type = layer.get<std::string>("type", "tilelayer");
    if (type == "tilelayer")
      return layerIn(layer);
    if (type != "objectgroup" && type != "imagelayer" && type != "group")
      layer["type"].fail("no kind of layer that is known here");
  }
  return {32, 32};
}

MapTileSet ParseTileSet(std::string_view json) {
  const JsonValue document = documentIn(json);
  return tileSetIn(JsonView(document));
}
std::shared_ptr<const MapInstance> ParseMap(std::string_view json, const TileSetSource& tileSetOf) {
  const JsonValue document = documentIn(json);
  const JsonView map(document);
  std::vector<MapTileSet> sets;
  for (const JsonView entry : map["tilesets"].items()) {
    constexpr std::int32_t highest = 1 << 20;
    const auto source = entry.get<std::string>("source", "");
    MapTileSet& set = sets.emplace_back(source.empty() ? tileSetIn(entry) : tileSetOf(source));
    set.FirstGid = entry.get("firstgid", 1);
    if (set.FirstGid < 0 || set.FirstGid > highest)
      entry["firstgid"].fail(fmt::format("{}, of 0 to {}", set.FirstGid, highest));
  }
  return std::make_shared<MapInstance>(firstTileLayerIn(map), std::move(sets));
}
}  // namespace Quarnel::GameServer::TmxMapParserJson
