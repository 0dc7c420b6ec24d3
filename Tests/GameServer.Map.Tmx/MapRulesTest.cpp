// Rules for the maps that come with the game. Each failure names the map and the place.
#include <gtest/gtest.h>
#include <map>
#include <set>
#include "Engine/Application/Resources.h"
#include "Engine/Base/Context.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Tests/GameServer.Map.Tmx/MapSurvey.h"

using namespace Quarnel::GameServer;

namespace {
// Needed while the tests are being registered, when no fixture exists yet, so it brings its own
// context.
std::vector<std::string> mapNames() {
  eng::Context context;
  eng::Context::Scope scope(context);
  return MapInstanceServiceObject().GetAllMapNames();
}

struct MapRules : testing::TestWithParam<std::string> {
  eng::Context context;
  eng::Context::Scope scope{context};
  std::string warnings;
  std::shared_ptr<const MapInstance> map;
  // Keeps a reference to the map, so it is declared after the map and destroyed before it.
  std::optional<MapSurvey> survey;
  void SetUp() override {
    // Set before the map is made, as the warnings come while it is read.
    context.log.target = [this](eng::LogLevel, const std::string& text) { warnings += text; };
    map = MapInstanceServiceObject().CreateMap(GetParam());
    survey.emplace(*map);
  }
  // Lists the teams from 1 to 3 that own at least one mark. Team 0 stays out; an empty list means
  // a map without teams.
  std::vector<std::int32_t> teams() const {
    std::vector<std::int32_t> teams;
    for (const std::int32_t team : {1, 2, 3})
      if (std::ranges::any_of(survey->marks, [&](const Mark& mark) { return mark.team == team; }))
        teams.push_back(team);
    return teams;
  }
};
std::string at(Point p) { return " at " + p.ToString(); }
}  // namespace

TEST(Maps, AreManyAndTheFirstIsTheUsualOne) {
  const auto names = mapNames();
  EXPECT_GE(names.size(), 8u);
  EXPECT_TRUE(std::ranges::count(names, "Map_01"));
}
TEST_P(MapRules, HasAllMarksThatItsModesNeed) {
  EXPECT_EQ(warnings, "");
  EXPECT_LE(std::max(survey->width, survey->height), 64);
  if (teams().empty()) {  // all fight all, on every spawn there is
    EXPECT_GE(survey->places(Mark::Spawn, 0).size(), 6u);
    // Without teams, nothing but spawns of team 0 may be marked.
    EXPECT_EQ(survey->places(Mark::Spawn, 0).size(), survey->marks.size());
    return;
  }
  EXPECT_GE(teams().size(), 2u);
  EXPECT_GE(survey->places(Mark::FlagPlace, 0).size(), 1u);
  for (const std::int32_t team : teams()) {
    EXPECT_GE(survey->places(Mark::Spawn, team).size(), 3u) << "team " << team;
    EXPECT_EQ(survey->places(Mark::Base, team).size(), 1u) << "team " << team;
    EXPECT_EQ(survey->places(Mark::FlagBase, team).size(), 1u) << "team " << team;
  }
}
// Each painted cell says what it belongs to, "mark=base1 at=03". One that an editor has wiped away may be the one that
// counts in a match.
TEST_P(MapRules, ShowsItsMarksWhole) {
  const auto read = [](const std::string& name) {
    return eng::JsonValue::parse(*eng::Resources().text("Maps/" + name + ".json"));
  };
  // Both values must stay in named variables, since the views below only look into them.
  const eng::JsonValue set = read("tileset"), chart = read(GetParam());
  std::map<int, std::string> types;
  for (const eng::JsonView tile : eng::JsonView(set)["tiles"].items())
    types[tile["id"].as<int>() + 1] = tile["type"].as<std::string>();
  std::map<std::string, std::set<std::string>> cells;  // by the marks' names
  std::map<std::string, int> painted;                  // by name and corner
  // Cuts out the text between a key and the next space. In "mark=base1 at=03", "mark=" gives
  // "base1". For "at=" no space follows, and substr shortens the huge length to the end, which
  // gives "03". Without the key the result is empty.
  const auto partOf = [](const std::string& type, const std::string& part) {
    const auto at = type.find(part);
    return at == type.npos ? "" : type.substr(at + part.size(), type.find(' ', at) - at - part.size());
  };
  for (const auto& [id, type] : types)
    if (const std::string name = partOf(type, "mark="); !name.empty())
      cells[name].insert(partOf(type, "at="));
  const auto data = eng::JsonView(chart)["layers"].items()[0]["data"].items();
  for (int i = 0; i < std::ssize(data); ++i) {
    // Numbers without a type, such as 0, get an empty one here and so have no mark name.
    const std::string type = types[data[static_cast<std::size_t>(i)].as<int>()], name = partOf(type, "mark=");
    // The two digits are the cell's column and row within the mark. Taking them off gives the
    // mark's corner: "03" painted at (10, 8) belongs to the corner (10, 5). All cells of one mark
    // thus count under one key, while a second mark of the same name gets its own.
    if (const std::string cell = partOf(type, "at="); !name.empty())
      ++painted[name + at({i % survey->width - (cell[0] - '0'), i / survey->width - (cell[1] - '0')})];
  }
  // A key reads like "base1 at X = 10; Y = 5"; the part before the first space finds how many
  // cells the tile set has for that mark.
  for (const auto& [mark, count] : painted)
    EXPECT_EQ(count, cells[mark.substr(0, mark.find(' '))].size()) << mark << " lacks cells";
}
TEST_P(MapRules, LetsTanksGoEverywhere) {
  for (const Mark& mark : survey->marks)
    EXPECT_TRUE(survey->fits(mark.at)) << "the mark's cells are not free" << at(mark.at);
  // Comes after the check above and before the search, because both the middle and the ways must
  // take the standing bases into account.
  for (const Mark& mark : survey->marks)
    if (mark.kind == Mark::Base)
      survey->block(mark.at, true);  // while it stands
  const auto ways = survey->waysFrom(survey->middle());
  // Counts every place that can't be reached but reports just the first, so that one closed wall
  // does not flood the output.
  int lost = 0;
  survey->forEachCell([&](Point p) {
    if (survey->isFree(p) && ways[survey->index(p)] < 0 && ++lost == 1)
      ADD_FAILURE() << "no way leads to the place" << at(p);
  });
  EXPECT_EQ(lost, 0);
}
TEST_P(MapRules, GivesNobodyAnAdvantageAtTheStart) {
  // Starts from all middle places at once, so each spawn gets its distance to the closest of them.
  const auto ways = survey->waysFrom(survey->middle());
  int nearest = 1000, farthest = 0;
  for (const Mark& a : survey->marks) {
    if (a.kind != Mark::Spawn)
      continue;
    // On a map with teams, spawns of team 0 don't count for the distances.
    if (a.team != 0 || teams().empty()) {
      nearest = std::min(nearest, ways[survey->index(a.at)]);
      farthest = std::max(farthest, ways[survey->index(a.at)]);
    }
    // Comparing addresses takes each pair once. Spawns of the same team may see each other, unless
    // it is team 0, where all are enemies.
    for (const Mark& b : survey->marks)
      if (b.kind == Mark::Spawn && &a < &b && (a.team != b.team || a.team == 0))
        EXPECT_FALSE(survey->seeEachOther(a.at, b.at)) << "one line of fire:" << at(a.at) << " and" << at(b.at);
  }
  // A spawn without a way has -1, which makes the limit negative and fails this check too.
  EXPECT_LE(farthest, 2 * nearest) << "steps to the middle";
  EXPECT_GE(survey->ambushes(), 2);
}
// Else a siege is over before anybody has met an enemy.
TEST_P(MapRules, LetsNobodyHitABaseFromHome) {
  const auto bases = survey->places(Mark::Base);
  for (const Point a : bases)
    for (const Point b : bases)
      EXPECT_FALSE(a != b && survey->seeEachOther(a, b)) << "one line of fire:" << at(a) << " and" << at(b);
}
TEST_P(MapRules, HasMarksOnFirmGroundAlone) {  // where a mark is hidden, one sees sand
  for (const Mark& mark : survey->marks)
    EXPECT_TRUE(
        survey->all(MapSurvey::volumeAt(mark.at), [](const MapTile* tile) { return !tile || tile->DownSpeed == 0; }))
        << "mud" << at(mark.at);
}
// One enemy who waits somewhere, not right before the barrel, must not cut a spawn off from most others.
TEST_P(MapRules, LeavesTwoWaysOut) {
  // Spawns already reported, so that each one is named once, however many enemy places shut it in.
  std::set<std::string> shut;
  survey->forEachCell([&](Point enemy) {
    // A place that can't part the ways around it is skipped, which saves a search over the whole
    // map.
    if (!survey->fits(enemy) || !survey->canPartWays(enemy))
      return;
    auto spawns = survey->places(Mark::Spawn);
    // Leaves out spawns within 5 cells of the enemy in both directions; those count as right
    // before the barrel.
    std::erase_if(spawns, [&](Point p) { return std::max(std::abs(enemy.x - p.x), std::abs(enemy.y - p.y)) <= 5; });
    survey->block(enemy, true);
    const auto ways = survey->waysFrom({spawns[0]});
    // The survey is used again for the next cell, so the block has to be taken back.
    survey->block(enemy, false);
    const auto isReached = [&](Point p) { return ways[survey->index(p)] >= 0; };
    // Reaching at least half of the spawns makes the reached side the majority. If 4 of 6 are
    // reached, the other 2 are shut in; if only 2 are, it is those 2, the one the search began
    // from among them.
    const bool most = 2 * std::ranges::count_if(spawns, isReached) >= std::ssize(spawns);
    for (const Point spawn : spawns)
      if (isReached(spawn) != most && shut.insert(spawn.ToString()).second)
        ADD_FAILURE() << "a tank" << at(enemy) << " shuts in the spawn" << at(spawn);
  });
}
// The map names become parts of test names, so they may hold only ASCII letters, digits and
// underscores, and none may occur twice.
INSTANTIATE_TEST_SUITE_P(Shipped, MapRules, testing::ValuesIn(mapNames()), [](const auto& info) { return info.param; });
