/*
 * Turns JSON text into maps and tile sets. Both entry points parse the text, lower the names of
 * its members and pass views of the document to small readers, which call each other as the JSON
 * nests. What a match needs is read directly, partly with checks that fail at the offending
 * member; the rest goes through `readExtras`, which puts a default in place of an unusable value.
 */
#include "GameServer.Map.Tmx/TmxMapParserJson.h"
#include <fmt/format.h>
#include <variant>

namespace Quarnel::GameServer {
using eng::JsonValue, eng::JsonView;

// Goes down through objects and arrays. Only names change, so a value such as a file name keeps
// its case. All readers below must therefore ask for names in lower case: "tileWidth" would never
// be found.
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
  // No JSON text begins with '<', so nothing readable is refused here.
  if (eng::trimmed(text).starts_with('<'))  // the editor's own kind of file
    throw std::runtime_error("it is XML; export it as JSON in the editor");
  JsonValue document = JsonValue::parse(text);
  lowerMembers(document);
  return document;
}
// A missing member gives an empty list, so callers needn't check for optional ones. The items keep
// their order.
template <class T>
static std::vector<T> readAll(JsonView from, std::string_view member, T (*read)(JsonView)) {
  std::vector<T> all;
  if (const auto list = from.find(member))
    for (const JsonView item : list->items())
      all.push_back(read(item));
  return all;
}

// Reads what no match needs. Nothing in it is a reason to refuse a map.
using Extra = std::pair<const char*, std::variant<std::int32_t*, double*, bool*, std::string*>>;
// A missing member leaves the field as it was; one of the wrong type resets it, so "visible": 1
// gives false.
static void readExtras(JsonView json, std::initializer_list<Extra> members) {
  for (const auto& [name, member] : members)
    if (const JsonValue* found = json.value().find(name))
      std::visit(
          [found]<class T>(T* value) {
            // Flags and texts must have exactly the field's type. Numbers go through a conversion,
            // and where that yields nothing the field becomes 0.
            if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>)
              *value = found->is<T>() ? *found->getIf<T>() : T();
            else
              *value = found->number<T>().value_or(T());
          },
          member);
}

// The value stays JSON, since its type differs from property to property.
static TmxProperty readProperty(JsonView json) {
  const auto value = json.find("value");
  TmxProperty property{json.get<std::string>("name", {}), {}, value ? value->value() : JsonValue()};
  readExtras(json, {{"type", &property.type}});
  return property;
}
static TmxTile readTile(JsonView json) {
  TmxTile tile{json["id"].as<std::int32_t>(), readAll(json, "properties", readProperty)};
  readExtras(json, {{"type", &tile.type}});
  return tile;
}
// Serves both the sets inside a map and those in files of their own. Without a `firstgid` a set
// begins at 1.
static TmxTileSet readTileSet(JsonView json) {
  constexpr std::int32_t highest = 1 << 20;
  TmxTileSet set{.firstgid = json.get("firstgid", 1),
                 .source = json.get<std::string>("source", {}),
                 .imagewidth = json.get("imagewidth", 0),
                 .imageheight = json.get("imageheight", 0),
                 .tilewidth = json.get("tilewidth", 0),
                 .tileheight = json.get("tileheight", 0),
                 .tiles = readAll(json, "tiles", readTile)};
  // 0 and 1048576 pass, 1048577 doesn't. The default passes too, so the member is there whenever
  // this fails.
  if (set.firstgid < 0 || set.firstgid > highest)
    json["firstgid"].fail(fmt::format("{}, of 0 to {}", set.firstgid, highest));
  readExtras(json, {{"columns", &set.columns},
                    {"margin", &set.margin},
                    {"spacing", &set.spacing},
                    {"tilecount", &set.tilecount},
                    {"image", &set.image},
                    {"name", &set.name},
                    {"tiledversion", &set.tiledversion},
                    {"type", &set.type},
                    {"version", &set.version}});
  return set;
}

// The index of the name becomes the enum's value: "objectgroup" is at 1, as in `TmxLayerType`. A
// new type has to be added at the same place in both.
static TmxLayerType readLayerType(JsonView json) {
  constexpr std::string_view names[] = {"tilelayer", "objectgroup", "imagelayer", "group"};
  const auto type = json.as<std::string>();
  for (std::size_t i = 0; i < std::size(names); ++i)
    if (type == names[i])
      return static_cast<TmxLayerType>(i);
  json.fail("no layer of the Tiled editor is a \"" + type + "\"");
}
// With both sides at most 1000, width times height is at most 1000000 and can't overflow where
// `readLayer` multiplies them.
static std::int32_t readLength(JsonView json, const char* member) {
  constexpr std::int32_t longest = 1000;
  const std::int32_t cells = json.get(member, 0);
  if (cells < 0 || cells > longest)
    json[member].fail(fmt::format("{} cells, of 0 to {}", cells, longest));
  return cells;
}
// Everything here is an extra, so no odd member of an object makes a map unreadable.
static TmxObject readObject(JsonView json) {
  TmxObject object;
  readExtras(json, {{"id", &object.id},
                    {"name", &object.name},
                    {"type", &object.type},
                    {"point", &object.point},
                    {"visible", &object.visible},
                    {"x", &object.x},
                    {"y", &object.y},
                    {"width", &object.width},
                    {"height", &object.height},
                    {"rotation", &object.rotation}});
  return object;
}
static TmxLayer readLayer(JsonView json) {
  const auto type = json.find("type");
  TmxLayer layer{.type = type ? readLayerType(*type) : TmxLayerType::tilelayer};
  readExtras(json, {{"id", &layer.id}, {"name", &layer.name}});
  layer.objects = readAll(json, "objects", readObject);
  // Other layers leave before their size is read: it stays 0 x 0 and can't be a reason to fail.
  if (layer.type != TmxLayerType::tilelayer)
    return layer;
  layer.width = readLength(json, "width");
  layer.height = readLength(json, "height");
  // Such a layer keeps its tiles in chunks. Without this check it could pass as a layer without
  // tiles.
  if (json.find("chunks"))
    json.fail("an infinite map; give it a fixed size in the editor");
  const auto data = json.find("data");
  if (!data)
    return layer;
  if (data->value().is<std::string>())
    data->fail("encoded tiles; save the map with CSV as its tile layer format");
  for (const JsonView id : data->items())
    layer.data.push_back(id.as<std::uint32_t>());
  // Fewer tiles than cells are accepted, so whoever indexes `data` must look at its size: for 10 x
  // 10 cells, 90 tiles pass and 101 fail.
  if (std::ssize(layer.data) > layer.width * layer.height)
    data->fail(fmt::format("{} tiles for {} x {} cells", layer.data.size(), layer.width, layer.height));
  return layer;
}

TmxMap TmxMapParserJson::ParseMap(const std::string& text) const {
  const JsonValue document = parse(text);
  const JsonView json(document);
  // The result is dropped, as the call is there for its error: `readAll` below would take a
  // missing list for an empty one.
  json["tilesets"].items();  // a map without them is none
  TmxMap map{json.get<std::string>("orientation", {}), readAll(json, "layers", readLayer),
             readAll(json, "tilesets", readTileSet)};
  // Unlike the sizes of layers, these have no range check, and an unusable one becomes 0.
  readExtras(
      json,
      {{"width", &map.width}, {"height", &map.height}, {"tilewidth", &map.tilewidth}, {"tileheight", &map.tileheight}});
  return map;
}
TmxTileSet TmxMapParserJson::ParseTileSet(const std::string& text) const {
  const JsonValue document = parse(text);
  return readTileSet(JsonView(document));
}
}  // namespace Quarnel::GameServer
