#include "GameServer/Bonuses/AutoBonuses.h"
#include "GameServer/Bonuses/NetworkBombOnMap.h"
#include "GameServer/Bonuses/NetworkBonusContainer.h"
#include "GameServer/Bonuses/RoomBombManager.h"
#include "Tests/GameServer/DuelWorld.h"

namespace Quarnel::GameServer {
// The effects of each kind of bonus. a and c are friends, b is their enemy.
struct BonusTest : DuelWorld, testing::Test {
  void duel() {
    DuelWorld::duel();
    tank("a").TankStatus().teamId = tank("c").TankStatus().teamId = 1;
    tank("b").TankStatus().teamId = 2;
  }
  int drive(const std::string& id, Direction to) {  // cells in a second
    const Point from = tank(id).GridPoint();
    for (int frame = 0; frame < 60; ++frame) {
      tank(id).TankMoving().SetDirectionMove(to);
      run(1 / 60.0);
    }
    tank(id).TankMoving().SetDirectionMove(Direction::None);
    const Point way = tank(id).GridPoint() - from;
    return std::abs(way.x) + std::abs(way.y);
  }
  int sight(const std::string& id) { return tank(id).TankStatus().limitVisibleRange(); }
  void TearDown() override { EXPECT_EQ(server->errors, ""); }
};

TEST_F(BonusTest, ATimeFreezeStopsEnemiesAlone) {
  duel();
  give("b", MapBonusType::Jump);
  give("a", MapBonusType::TimeFreeze);
  EXPECT_EQ(drive("b", Direction::Up), 0);
  tank("b").TankShooting().Fire();
  tank("b").TankBonuses().UseBonus(0);
  run(1);
  EXPECT_EQ(armour("a"), 100000);
  EXPECT_TRUE(tank("b").HasBonus(MapBonusType::Jump));
  EXPECT_GT(drive("c", Direction::Up), 0);
  EXPECT_GT(drive("a", Direction::Up), 0);
  run(1);
  EXPECT_GT(drive("b", Direction::Up), 0) << "it lasts five seconds";
}
TEST_F(BonusTest, OfSeveralDarknessesTheNarrowestCounts) {
  duel();
  give("a", MapBonusType::Darkness);
  EXPECT_EQ(sight("a"), 0);
  EXPECT_EQ(sight("b"), 14);
  EXPECT_EQ(sight("c"), 0) << "a friend";
  run(4);
  auto* container = room().RoomBonusManager().CreateBonusAt(MapBonusType::Darkness, {40, 40});
  dynamic_cast<NetworkDarknessTankBonus&>(*container->payload()).limitRange = 10;
  place("c", {40, 40}, Direction::Up);
  EXPECT_EQ(sight("b"), 10);
  run(5);
  EXPECT_EQ(sight("b"), 10) << "the first one is over";
  run(4);
  EXPECT_EQ(sight("b"), 0);
}
TEST_F(BonusTest, AShieldStopsAllDamage) {
  duel();
  give("b", MapBonusType::Shield);
  EXPECT_EQ(shoot(), 0);
  room().BombManager().PlaceBomb({20, 10}, &tank("a"))->Detonate();
  tank("b").OnHitDamage(5000);  // by the death zone
  run(0.5);
  EXPECT_EQ(armour("b"), 100000);
  run(8);
  tank("b").OnHitDamage(5000);
  EXPECT_EQ(armour("b"), 95000);
}
TEST_F(BonusTest, TanksWithATimeBonusKeepTheirsForLonger) {
  duel();
  tank("b").SetCharacteristics({.Armor = 100'000, .TimeBonus = 3'000});
  for (const char* id : {"a", "b"})
    give(id, MapBonusType::Fly);
  run(9);
  EXPECT_FALSE(tank("a").HasBonus(MapBonusType::Fly));
  EXPECT_TRUE(tank("b").HasBonus(MapBonusType::Fly));
  run(3);
  EXPECT_FALSE(tank("b").HasBonus(MapBonusType::Fly));
}
TEST_F(BonusTest, OnlySuperPowerBreaksSteel) {
  rows[9][14] = rows[10][14] = '=';
  rows[9][16] = rows[10][16] = '#';
  duel();
  shoot();
  EXPECT_TRUE(room().TileMap()->GetTileByPoint({14, 10}));
  give("a", MapBonusType::SuperPower);
  shoot();
  EXPECT_FALSE(room().TileMap()->GetTileByPoint({14, 10}));
  shoot();
  EXPECT_TRUE(room().TileMap()->GetTileByPoint({16, 10})) << "nothing breaks rock";
}
TEST_F(BonusTest, AFlyingTankCrossesWaterAndNoWall) {
  for (std::size_t y = 0; y < rows.size(); ++y) {
    rows[y][14] = 'w';
    rows[y][24] = '#';
  }
  duel();
  place("b", {50, 10}, Direction::Left);
  drive("a", Direction::Right);
  EXPECT_LT(tank("a").GridPoint().x, 14);
  give("a", MapBonusType::Fly);
  for (int second = 0; second < 6; ++second)
    drive("a", Direction::Right);
  EXPECT_GT(tank("a").GridPoint().x, 14);
  EXPECT_LT(tank("a").GridPoint().x, 24);
}
TEST_F(BonusTest, AJumpEndsOnTheFurthestFreeGround) {
  for (std::size_t band = 0; band < 12; ++band)  // in each, water lies a cell further
    for (std::size_t y = band * 5; y < band * 5 + 5; ++y)
      rows[y][20 + band] = 'w';
  duel();
  for (int band = 0; band < 12; ++band) {
    place("a", {4, band * 5 + 2}, Direction::Right);
    const auto isFree = [&](int x) {
      const RectInt cells = tank("a").GetVolumeAtPoint({x, band * 5 + 2});
      return !cells.Contains({20 + band, cells.y});
    };
    int furthest = 4 + 24;
    while (!isFree(furthest))
      --furthest;
    EXPECT_EQ(tank("a").TankMoving().GetJumpPoint(24), (Point{furthest, band * 5 + 2})) << "band " << band;
  }
}
TEST_F(BonusTest, AnAirStrikeHitsAnEnemyAsHardAsAlways) {
  duel();
  tank("a").TankBonuses().tankBuster = GameBulletType::ImproveDamage;
  for (int strikes = 0; strikes < 8; ++strikes) {
    tank("b").TankStatus().currentArmor = 100000;
    give("a", MapBonusType::AirStrike);
    tank("a").TankBonuses().UseBonus(0);
    run(0.1);
    EXPECT_EQ(armour("b"), 10000);
  }
  EXPECT_EQ(armour("a"), 100000);
  EXPECT_EQ(armour("c"), 100000);
}
TEST_F(BonusTest, ExperienceIsDoubledOnceAndASecondOneGoesUnheard) {
  duel();
  Player& client = join("a");
  run(1);
  for (int i = 0; i < 2; ++i)
    give("a", MapBonusType::Exp);
  run(1);
  EXPECT_EQ(tank("a").TankBonuses().Bonuses.size(), 1u);
  EXPECT_EQ(client.own()->TankBonuses().Bonuses.size(), 1u);
  EXPECT_EQ(count<NetworkLevelUpTankBonus>(), 1) << "it is back in its pool";
  EXPECT_EQ(client.log.find("null bonus"), client.log.npos);
}
TEST_F(BonusTest, AContainerThatIsTakenAtTheLastMomentDoesNotExpire) {
  duel();
  const auto* container = room().RoomBonusManager().CreateBonusAt(MapBonusType::Fly, {40, 40});
  bool expired = false;
  eng::Subscriptions here;
  here.on(container->onExpired, [&] { expired = true; });
  while (container->expiredAt() - eng::netTime() > 1 / 60.0)
    run(1 / 60.0);
  place("a", {40, 40}, Direction::Up);
  run(0.1);
  EXPECT_TRUE(tank("a").HasBonus(MapBonusType::Fly));
  EXPECT_FALSE(expired);
}
TEST_F(BonusTest, NobodyTakesAContainerThatHasExpired) {
  duel();
  const auto* container = room().RoomBonusManager().CreateBonusAt(MapBonusType::Fly, {40, 40});
  const auto comeLate = [this](double seconds) -> eng::Task<> {  // in the same frame
    co_await eng::delay(seconds);
    place("a", {40, 40}, Direction::Up);
  };
  server->engine.step(0.005);
  const eng::Task<> coming = comeLate(container->expiredAt() - eng::netTime() + 1e-6);
  EXPECT_TRUE(runUntil([&] { return !coming.running(); }));
  run(0.1);
  EXPECT_FALSE(tank("a").HasBonus(MapBonusType::Fly));
}
TEST_F(BonusTest, AnotherOneThatActsAtOnceTakesItsPlace) {
  duel();
  for (const auto type : {MapBonusType::ExtraChance, MapBonusType::Fly, MapBonusType::Shield, MapBonusType::TimeFreeze,
                          MapBonusType::SuperPower, MapBonusType::Darkness}) {
    give("a", type);
    EXPECT_TRUE(tank("a").HasBonus(type));
    EXPECT_EQ(tank("a").TankBonuses().Held().size(), 1);
    EXPECT_EQ(tank("a").TankStatus().IsEnableBonusFly(), type == MapBonusType::Fly);
    EXPECT_EQ(tank("b").TankStatus().IsFreezingFromBonus(), type == MapBonusType::TimeFreeze);
    EXPECT_EQ(sight("b") > 0, type == MapBonusType::Darkness);
  }
}
}  // namespace Quarnel::GameServer
