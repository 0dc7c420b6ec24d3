#include "Tests/GameServer/MatchWorld.h"
#include "Ui.Sandbox/Autopilot/DrivingStates.h"

namespace Quarnel::GameServer {
namespace {
struct AutopilotTest : testing::Test {
  MatchWorld world;
  NetworkTank *own = nullptr, *enemy = nullptr;
  void start(std::vector<std::string> rows, Point placeOfOwn, Point placeOfEnemy) {
    world.rows = std::move(rows);
    for (const char* id : {"own", "enemy"})
      world.invite(id).tank->tankCharacteristics->Armor = 100'000'000;
    world.start();
    own = world.server->tank("own");
    enemy = world.server->tank("enemy");
    own->TeleportAt(placeOfOwn);
    enemy->TeleportAt(placeOfEnemy);
    own->TankInput().setEnabled(false);
  }
  TankAI& autopilot() {
    auto& ai = own->object().add<TankAI>();
    ai.Init(*own);
    return ai;
  }
};

TEST_F(AutopilotTest, TurnsToANearEnemyAndFires) {
  start(MatchWorld::openField(), {10, 10}, {10, 15});
  autopilot();
  world.run(3);
  EXPECT_EQ(own->GridPoint(), (Point{10, 10}));
  EXPECT_GT(enemy->TankStatus().damageReceived(), 0);
}
TEST_F(AutopilotTest, DrivesToOneFurtherAway) {
  start(MatchWorld::openField(), {10, 5}, {11, 25});
  autopilot();
  EXPECT_TRUE(world.runUntil([&] { return own->GridPoint() == Point{10, 19}; }, 5));
}
TEST_F(AutopilotTest, HuntsItsAttackerIfItMay) {
  start(MatchWorld::openField(), {10, 5}, {30, 25});
  TankAI& ai = autopilot();
  const TankDamageEvent hit{1000, false, eng::NetRef<NetworkTank>(enemy), {}, WeaponType::Bullet};
  own->onGameEvent(hit);
  EXPECT_FALSE(ai.target);
  ai.SetPreset(TankAIConfig{.moveToAggressor = true, .maxTargetLockTime = 12});
  own->onGameEvent(hit);
  EXPECT_TRUE(world.runUntil([&] { return enemy->TankStatus().damageReceived() > 0; }, 10));
  EXPECT_TRUE(world.runUntil([&] { return !ai.target; }, 15));
}
TEST_F(AutopilotTest, FindsAWayAroundWalls) {
  auto rows = MatchWorld::openField(40, 20);
  for (std::size_t y = 0; y < 14; ++y)
    rows[y][20] = 'x';
  start(rows, {10, 5}, {30, 5});
  std::unique_ptr<TileGridData> grid;
  const auto lengthOfWay = [&](Point end) {
    PathFinder::UpdateTileGrid(world.room(), grid);
    PathFinder::Path path, other;
    PathFinderAStarImpl finder(*grid, *grid->GetTile({10, 5}), *grid->GetTile(end));
    const bool found = finder.FindPath(path);
    PathFinderBfsImpl slower(*grid, *grid->GetTile({10, 5}), *grid->GetTile(end));
    EXPECT_EQ(slower.FindPath(other), found);
    EXPECT_EQ(other.size(), path.size());
    EXPECT_GE(slower.GetDebugInfo().countIterations, finder.GetDebugInfo().countIterations);
    return std::ssize(path);
  };
  EXPECT_EQ(lengthOfWay({10, 5}), 1);
  std::string neighbours;
  for (const TilePoint* each : grid->GetNeighbors(*grid->GetTile({0, 5})))
    neighbours += fmt::format("{},{} ", each->X, each->Y);
  EXPECT_EQ(neighbours, "0,6 0,4 1,5 ");
  EXPECT_EQ(lengthOfWay({30, 5}), 43) << "11 down, 20 to the right, 11 up";
  EXPECT_EQ(lengthOfWay({39, 5}), 0) << "a tank has no room there";
  for (int y = 0; y < 14; ++y)
    world.room().TileMap()->RemoveTileByPoint({20, y});
  EXPECT_EQ(lengthOfWay({30, 5}), 21);

  TankMoveToObjectAiState drive;
  autopilot().SetState(drive);
  EXPECT_TRUE(world.runUntil([&] { return own->GridPoint().x == 26; }, 10)) << "up to the other tank";
  own->object().get<TankAI>()->remove();
  world.run(0.1);
}
TEST(MinHeapTest, GivesTheSmallestFirst) {
  MinHeap<int> heap;
  for (const int n : {5, 3, 9, 1, 7, 3})
    heap.Add(n);
  std::vector<int> all;
  while (heap.Count() > 0)
    all.push_back(heap.Remove());
  EXPECT_EQ(all, (std::vector{1, 3, 3, 5, 7, 9}));
  EXPECT_THROW(heap.Peek(), std::logic_error);
}
}  // namespace
}  // namespace Quarnel::GameServer
