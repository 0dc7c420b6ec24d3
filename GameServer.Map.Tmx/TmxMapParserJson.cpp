#include "GameServer.Map.Tmx/TmxMapParserJson.h"
#include <fmt/format.h>

namespace Quarnel::GameServer {
using eng::JsonValue, eng::JsonView;

static void lowerMembers(JsonValue& value) {
  if (auto* object = value.getIf<eng::JsonObject>())
    for (eng::JsonMember& member : *object) {
      member.name = eng::lowered(member.name);
      lowerMembers(member.value);
    }
  else if (auto* array = value.getIf<eng::JsonArray>())
    for (JsonValue& item : *array)
      lowerMembers(item);
}
static JsonValue parse(const std::string& text) {
  JsonValue document = JsonValue::parse(text);
  lowerMembers(document);
  return document;
}
template <class T>
static std::vector<T> readAll(JsonView from, std::string_view member, T (*read)(JsonView)) {
  std::vector<T> all;
  if (const auto list = from.find(member))
    for (const JsonView item : list->items())
      all.push_back(read(item));
  return all;
}

static TmxProperty readProperty(JsonView json) {
  const auto value = json.find("value");
  return {json.get<std::string>("name", {}), value ? value->value() : JsonValue()};
}
static TmxTile readTile(JsonView json) {
  return {json["id"].as<std::int32_t>(), readAll(json, "properties", readProperty)};
}
static TmxTileSet readTileSet(JsonView json) {
  constexpr std::int32_t highest = 1 << 20;
  TmxTileSet set{.firstgid = json.get("firstgid", 1),
                 .source = json.get<std::string>("source", {}),
                 .imagewidth = json.get("imagewidth", 0),
                 .imageheight = json.get("imageheight", 0),
                 .tilewidth = json.get("tilewidth", 0),
                 .tileheight = json.get("tileheight", 0),
                 .tiles = readAll(json, "tiles", readTile)};
  if (set.firstgid < 0 || set.firstgid > highest)
    json["firstgid"].fail(fmt::format("{}, of 0 to {}", set.firstgid, highest));
  return set;
}

static TmxLayerType readLayerType(JsonView json) {
  constexpr std::string_view names[] = {"tilelayer", "objectgroup", "imagelayer", "group"};
  const auto type = json.as<std::string>();
  for (std::size_t i = 0; i < std::size(names); ++i)
    if (type == names[i])
      return static_cast<TmxLayerType>(i);
  json.fail("no layer of the Tiled editor is a \"" + type + "\"");
}
static std::int32_t readLength(JsonView json, const char* member) {
  constexpr std::int32_t longest = 1000;
  const std::int32_t cells = json.get(member, 0);
  if (cells < 0 || cells > longest)
    json[member].fail(fmt::format("{} cells, of 0 to {}", cells, longest));
  return cells;
}
static TmxLayer readLayer(JsonView json) {
  const auto type = json.find("type");
  TmxLayer layer{.type = type ? readLayerType(*type) : TmxLayerType::tilelayer};
  if (layer.type != TmxLayerType::tilelayer)
    return layer;
  layer.width = readLength(json, "width");
  layer.height = readLength(json, "height");
  if (json.find("chunks"))
    json.fail("an infinite map; give it a fixed size in the editor");
  const auto data = json.find("data");
  if (!data)
    return layer;
  if (data->value().is<std::string>())
    data->fail("encoded tiles; save the map with CSV as its tile layer format");
  for (const JsonView id : data->items())
    layer.data.push_back(id.as<std::uint32_t>());
  if (std::ssize(layer.data) > layer.width * layer.height)
    data->fail(fmt::format("{} tiles for {} x {} cells", layer.data.size(), layer.width, layer.height));
  return layer;
}

TmxMap TmxMapParserJson::ParseMap(const std::string& text) const {
  const JsonValue document = parse(text);
  const JsonView json(document);
  json["tilesets"].items();  // a map without them is none
  return {json.get<std::string>("orientation", {}), readAll(json, "layers", readLayer),
          readAll(json, "tilesets", readTileSet)};
}
TmxTileSet TmxMapParserJson::ParseTileSet(const std::string& text) const {
  const JsonValue document = parse(text);
  return readTileSet(JsonView(document));
}
}  // namespace Quarnel::GameServer
