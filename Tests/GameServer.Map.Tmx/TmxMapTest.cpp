/*
 * Checks the way from a map's JSON to a finished map: parsing, choice of layer, tile sets, tile
 * properties, error messages and warnings. Most tests serve files from a table in memory, which
 * also counts the reads and so shows what is cached or prepared ahead. The helpers build a map
 * from a piece of JSON or return the text of its error. One test goes through a folder of
 * resources instead, to check names, relative paths and the borders of the map folder.
 */
#include <gtest/gtest.h>
#include "Engine/Tasks/Workers.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer.Map.Tmx/TmxResourceHidePostfixFilterRepository.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::GameServer;

namespace {
// Files by their names, as a table in the test.
struct Files final : ITmxResourceRepository {
  std::map<std::string, std::string> all;
  // Counts maps and tile sets together, as GetTileSet calls GetMap, and counts failed lookups too.
  int reads = 0;
  explicit Files(std::map<std::string, std::string> files) : all(std::move(files)) {}
  std::optional<std::string> GetMap(const std::string& path) override {
    ++reads;
    const auto file = all.find(path);
    return file == all.end() ? std::nullopt : std::optional(file->second);
  }
  std::optional<std::string> GetTileSet(const std::string& path) override { return GetMap(path); }
  Quarnel::Common::Texture GetImage(const std::string&) override { return {}; }
  std::vector<std::string> GetAllMapNames() override { return {"a_v2", "b"}; }
};
// The service lives only for this call; the shared pointer keeps the map alive after it.
std::shared_ptr<const MapInstance> mapIn(const std::string& json) {
  return MapInstanceServiceObject(std::make_unique<Files>(std::map<std::string, std::string>{
                                      {"m", json}, {"sand.tsx", "<?xml version=\"1.0\"?><tileset/>"}}))
      .CreateMap("m");
}
std::string errorOf(const std::string& json) {
  try {
    mapIn(json);
    // Returned as text, so that a case that wrongly succeeds shows up in the failure message.
    return "no error";
  } catch (const std::exception& error) {
    return error.what();
  }
}

TEST(TmxMap, ComesFromItsFirstTileLayerAndAllTileSets) {
  auto files = std::make_unique<Files>(std::map<std::string, std::string>{
      {"sand.tsx", R"({"imagewidth":64,"imageheight":32,"tilewidth":32,"tileheight":32,"tiles":[{"id":2}]})"},
      {"m", R"({"Width":9,"height":9,"tilesets":[{"tiles":[{"id":0},{"id":5}]},{"firstgid":50,"source":"sand.tsx"}],
        "layers":[{"type":"objectgroup","objects":[{"x":1.5,"rotation":0.25}]},{"type":"imagelayer","width":7},
          {"type":"tilelayer","WIDTH":3,"height":2,"data":[1,6,52,2147483649,1073741825]},
          {"type":"tilelayer","width":1,"height":1,"data":[1]}]})"}});
  // Taken before the pointer is moved away. The object itself stays where it is, now owned by the
  // service.
  Files& counted = *files;
  MapInstanceServiceObject maps(std::move(files));
  const auto map = maps.CreateMap("m");
  EXPECT_EQ(map->Layer().Width, 3);
  // 2147483649 is too large for a signed 32-bit number and becomes an empty cell; 1073741825 fits
  // and is kept, though no tile has it. Five numbers for six cells leave the last one 0.
  EXPECT_EQ(map->Layer().Data, (std::vector<std::int32_t>{1, 6, 52, 0, 1073741825, 0}));
  // The first set names no firstgid and counts from 1, so 6 is its tile 5. The second begins at
  // 50, so 52 is its tile 2.
  EXPECT_EQ(map->TryGetTileById(6)->Id, 5);
  EXPECT_EQ(map->TryGetTileById(52)->Id, 2);
  for (const int id : {0, 3, 50, 1073741825, -1})
    EXPECT_EQ(map->TryGetTileById(id), nullptr) << id;
  EXPECT_EQ(map->TileSets()[1].ImageWidth, 64);
  EXPECT_EQ(maps.CreateMap("m"), map);
  // One read for the map and one for "sand.tsx"; the second CreateMap adds none.
  EXPECT_EQ(counted.reads, 2);
}
TEST(TmxMap, FindsTheTileSetThatWasReadBesideTheFrameLoop) {
  // Preparation must give the same result without a worker thread and with one.
  for (const std::size_t threads : {0, 1}) {
    eng::Context context;
    eng::Context::Scope scope(context);
    eng::the<eng::Workers>().threads = threads;
    const std::string map = R"({"tilesets":[{"source":"sand.json"}]})";
    auto files = std::make_unique<Files>(
        std::map<std::string, std::string>{{"a_v2", map}, {"b", map}, {"sand.json", R"({"tiles":[{"id":2}]})"}});
    Files& counted = *files;
    MapInstanceServiceObject maps(std::move(files));
    maps.Prepare();
    // A second call must not read anything again.
    maps.Prepare();
    EXPECT_TRUE(maps.CreateMap("b")->TryGetTileById(3));
    EXPECT_TRUE(maps.CreateMap("a_v2")->TryGetTileById(3));
    // Two maps and the tile set they share, which is read once.
    EXPECT_EQ(counted.reads, 3);
  }
}
TEST(TmxMap, PreparesWithoutACacheOfMaps) {
  eng::Context context;
  eng::Context::Scope scope(context);
  auto files = std::make_shared<Files>(
      std::map<std::string, std::string>{{"a_v2", R"({"tilesets":[{"source":"sand.json"},{"source":"mud.json"}]})"},
                                         {"sand.json", "{}"},
                                         {"mud.json", "{}"}});
  MapInstanceService(std::make_shared<TmxMapRepository>(files, std::make_shared<TmxMapParserJson>())).Prepare();
  // The map "a_v2" and its two tile sets. Trying "b" as well would make it four, as a failed
  // lookup also counts.
  EXPECT_EQ(files->reads, 3);
}
TEST(TmxMap, KeepsWhatNoMatchNeeds) {
  const TmxMap map =
      TmxMapParserJson().ParseMap(R"({"width":9,"tilewidth":"wide","tilesets":[{"name":"sand","version":1}],
    "layers":[{"id":3,"type":"objectgroup","objects":[{"name":"gate","x":1.5,"visible":true}]}]})");
  EXPECT_EQ(map.width, 9);
  // A value of the wrong type is read as 0 and is no error.
  EXPECT_EQ(map.tilewidth, 0);
  EXPECT_EQ(map.tilesets[0].name, "sand");
  EXPECT_EQ(map.layers[0].id, 3);
  EXPECT_EQ(map.layers[0].objects[0].name, "gate");
  EXPECT_EQ(map.layers[0].objects[0].x, 1.5);
  EXPECT_TRUE(map.layers[0].objects[0].visible);
}
TEST(TmxMap, WithoutTileLayerIsEmpty) {
  const auto map = mapIn(R"({"tilesets":[],"layers":[{"type":"objectgroup"}]})");
  // The layer then has 32 by 32 empty cells.
  EXPECT_EQ(map->Layer().Data, std::vector<std::int32_t>(32 * 32));
}
TEST(TmxMap, ReadsThePropertiesOfTiles) {
  // The tile has id 0 in a set that counts from 1, hence number 1. It is returned as a copy,
  // because the map is gone when the statement ends.
  const auto tile = [](const std::string& properties) {
    return *mapIn(R"({"tilesets":[{"tiles":[{"id":0,"properties":[)" + properties + "]}]}]}")->TryGetTileById(1);
  };
  // The value goes into the JSON as it is, so a text must bring its own quotes.
  const auto one = [&](const std::string& name, const std::string& value) {
    return tile(R"({"name":")" + name + R"(","type":"string","value":)" + value + "}");
  };
  // Each value is read as a float, an int and a bool. A decimal comma works as a point. Negative
  // and tiny floats become 0, while an int may be negative. 99999999999 does not fit an int and
  // gives 0. Spaces around a text are ignored for int and bool, but " +3 " is no float. Whatever
  // can't be read gives 0 or false instead of an error.
  const struct {
    const char* value;
    float asFloat;
    int asInt;
    bool asBool;
  } values[] = {{"0.5", 0.5f, 0, false},   {R"("0,5")", 0.5f, 0, false}, {"-0.5", 0, 0, false},
                {"3.0", 3, 3, false},      {R"(" +3 ")", 0, 3, false},   {"-2", 0, -2, false},
                {"1e-7", 0, 0, false},     {R"(" True ")", 0, 0, true},  {"true", 0, 0, true},
                {R"("yes")", 0, 0, false}, {"null", 0, 0, false},        {"99999999999", 99999999999.f, 0, false},
                {"[1]", 0, 0, false}};
  for (const auto& v : values) {
    EXPECT_EQ(one("offsetX", v.value).OffsetX, v.asFloat) << v.value;
    EXPECT_EQ(one("sortlayer", v.value).SortLayer, v.asInt) << v.value;
    EXPECT_EQ(one("canmove", v.value).CanMove, v.asBool) << v.value;
  }
  // A tile without the property has no value at all, which differs from false. Case matters in
  // this name: "canmove" is read above, "CanMove" is not.
  EXPECT_EQ(tile("").CanMove, std::nullopt);
  EXPECT_EQ(one("CanMove", "false").CanMove, std::nullopt);
  EXPECT_EQ(one("indestructible", R"("bonusdestructible")").Destructible, DestructibleType::DestructibleWithBonus);
  EXPECT_EQ(one("indestructible", R"("Destructible")").Destructible, DestructibleType::Indestructible);
  EXPECT_EQ(one("rect", R"("1/4")").Rect, "1/4");
  EXPECT_EQ(one("animation", "null").Animation, std::nullopt);
  // "Base" sets both the kind of mark and the team, here 2. The entry without a name is passed
  // over and must not change the team to 1.
  const MapTile base = tile(R"({"name":"Base","value":2},{"value":1},{"name":"pivot","value":true})");
  EXPECT_TRUE(base.TeamBase && base.Pivot && !base.FlagBase && !base.Respawn);
  EXPECT_EQ(base.Team, 2);
  // This property sets the team alone and makes no spawn of the tile.
  const MapTile spawn = one("Respcomand", "1");
  EXPECT_TRUE(!spawn.TeamBase && !spawn.Respawn && spawn.Team == 1);
}
TEST(TmxMap, ThatIsDamagedSaysWhereAndWhat) {
  const auto layer = [](const std::string& members) {
    return R"({"tilesets":[],"layers":[{"type":"tilelayer",)" + members + "}]}";
  };
  // The JSON is held as std::string because layer() returns temporaries; the expected parts are
  // literals, so pointers will do. Two cases show why each side is checked by itself: -2 by -1
  // would give a harmless-looking 2 cells, and 2 by 2000000000 is more than a signed 32-bit
  // product can hold.
  const std::pair<std::string, const char*> cases[] = {
      {"{", "line 1"},
      {"[]", "\"m\""},
      {"{}", "tilesets"},
      {R"({"tilesets":[{"source":"gone"}]})", "There is no tile set \"gone\""},
      {R"({"tilesets":[{"source":"gone.tsx"}]})", "There is no tile set \"gone.tsx\" as JSON; export"},
      {R"({"tilesets":[{"source":"sand.tsx"}]})", "The tile set \"sand.tsx\" can't be read: it is XML; export"},
      {R"({"tilesets":[{"firstgid":-5}]})", "tilesets[0].firstgid"},
      {R"({"tilesets":[{"tiles":[{}]}]})", "tilesets[0].tiles[0]"},
      {R"({"tilesets":[],"layers":[{"type":"hexagons"}]})", "layers[0].type"},
      {layer(R"("width":2,"height":1,"data":[1,2,3])"), "layers[0].data: 3 tiles for 2 x 1 cells"},
      {layer(R"("width":2,"height":1,"data":[1,-2])"), "layers[0].data[1]"},
      {layer(R"("width":2,"height":1,"data":"AAA=","encoding":"base64")"), "encoded"},
      {layer(R"("width":-2,"height":-1)"), "layers[0].width"},
      {layer(R"("width":2,"height":2000000000)"), "layers[0].height"},
      {layer(R"("chunks":[])"), "infinite"}};
  for (const auto& [json, part] : cases)
    EXPECT_NE(errorOf(json).find(part), std::string::npos) << json << ": " << errorOf(json);
}
TEST(TmxMap, NamesCanHideAPostfix) {
  MapInstanceServiceObject maps(std::make_unique<TmxResourceHidePostfixFilterRepository>(
      std::make_unique<Files>(std::map<std::string, std::string>{{"a_v2", R"({"tilesets":[]})"}}), "_v2"));
  // Only a name that ends with the postfix is shortened; "b" stays as it is.
  EXPECT_EQ(maps.GetAllMapNames(), (std::vector<std::string>{"a", "b"}));
  // The file is still called "a_v2", so the postfix has to be put back for the lookup.
  EXPECT_TRUE(maps.CreateMap("a"));
}
TEST(TmxMap, ComesFromItsFolderOfTheBuiltInResources) {
  ResourceFolder resources;
  MapInstanceServiceObject maps;
  EXPECT_TRUE(maps.GetAllMapNames().empty());
  resources.write("Maps/MapList.txt", "a\r\n\r\n b \rc.json\n");
  // The list was missing a moment ago and counts now, so the empty answer was not kept. All three
  // kinds of line end separate names, empty lines are dropped, and spaces stay part of a name.
  EXPECT_EQ(maps.GetAllMapNames(), (std::vector<std::string>{"a", " b ", "c.json"}));

  // Both sources lead out of the map folder to the same file: the .tsx name finds the JSON beside
  // it, and backslashes separate folders like slashes.
  resources.write("Maps/a.json", R"({"tilesets":[{"source":"../Sets/sand.tsx"},{"source":"..\\Sets\\sand.json"}]})");
  resources.write("Sets/sand.json", R"({"tiles":[{"id":6}]})");
  // The name begins with the letters of "Maps", so comparing only the start of a path, without the
  // slash, would take this file for one inside the folder.
  resources.write("Mapsecret.json", R"({"tilesets":[]})");
  for (const char* name : {"a", "a.json", "./a", "b/../a"})
    EXPECT_TRUE(maps.CreateMap(name)->TryGetTileById(7)) << name;
  // The last name fails for a plainer reason: it stays inside the folder, but there is no such
  // file.
  for (const std::string name : {"", ".", "..", "../Mapsecret", "../Sets/sand", "..\\Mapsecret", "/etc/passwd", "b"})
    EXPECT_THROW(maps.CreateMap(name), std::runtime_error) << name;
}
TEST(TmxMap, WarnsOfWhatItLeavesOut) {
  eng::Context context;
  eng::Context::Scope scope(context);
  std::string log;
  context.log.target = [&](eng::LogLevel, const std::string& text) { log += text + '\n'; };
  // An ordinary map gives no warning; the 0 in its data is a cell meant to be empty.
  mapIn(R"({"orientation":"orthogonal","tilesets":[{"tiles":[{"id":0}]}],
    "layers":[{"type":"tilelayer","width":2,"height":2,"data":[1,0,1,1]}]})");
  EXPECT_EQ(log, "");
  // With 3 columns, the fifth number is at (1, 1) and the sixth at (2, 1). The fifth is too large
  // and the sixth belongs to no tile, which makes two cells. The 0 at (1, 0) does not count.
  mapIn(R"({"orientation":"isometric","tilesets":[{"tiles":[{"id":0}]}],"layers":[
    {"type":"tilelayer","width":3,"height":2,"data":[1,0,1,1,2147483649,7]},{"type":"tilelayer"}]})");
  for (const char* part : {"2 tile layers", "isometric", "2 cells are left empty, the first at X = 1; Y = 1"})
    EXPECT_NE(log.find(part), std::string::npos) << part << " in\n" << log;
}
}  // namespace
