#include <gtest/gtest.h>
#include "Engine/Draw/Camera.h"
#include "GameServer/Bonuses/NetworkRoomBonusManager.h"
#include "GameServer/Bonuses/RoomBombManager.h"
#include "GameServer/Tanks/NetworkBaseRoomObject.h"
#include "GameServer/Tanks/NetworkRoomTeam.h"
#include "GameServer/Tanks/NetworkTankRenderer.h"
#include "Menu.Runtime/Match/Modes/BaseRender.h"
#include "Tests/Menu.Runtime/Match/FieldWorld.h"

namespace Quarnel::Menu {
using enum GameServer::Direction;
using GameServer::MapBonusType;
using GameServer::Point;

// Everything that the field can show, in one fight. With PICTURES=folder one can look at it.
TEST(FieldPictureTest, AFightWithAllItsEffects) {
  FieldWorld world;
  world.playOn("Map_Fort");
  struct Place {
    const char *name, *picture;
    Point point;
    GameServer::Direction view;
    GameServer::GameBulletType booster = GameServer::GameBulletType::None;
  };
  using enum GameServer::GameBulletType;
  const Place places[] = {{"me", "common/2220", {32, 44}, Up},
                          {"Marten", "common/21111", {32, 12}, Down, ImproveDamage},
                          {"Quiet Oak", "common/25301", {8, 52}, Right, Microstun},
                          {"Bolt", "rare/103000", {56, 52}, Left, Slowdown},
                          {"ladybird_7", "legendary/200000", {56, 20}, Up},
                          {"OldRustyKettle16", "rare/104207", {8, 20}, Right}};
  for (const Place& place : places) {
    auto& tank = *world.invite(place.name).tank;
    tank.urlToImageTank = std::string("resources://images/tanks/generated/") + place.picture + "/half.png";
    tank.tankBuster = place.booster;
  }
  world.start();
  auto& me = world.watch("me");
  ASSERT_TRUE(world.runUntil([&] { return me.drives(); })) << world.logs();
  const auto tank = [&](const char* name) -> GameServer::NetworkTank& { return *world.server->tank(name); };
  for (const Place& place : places) {
    tank(place.name).TeleportAt(place.point);
    tank(place.name).TankMoving().SetViewDirection(place.view);
  }
  auto& bonuses = world.room().RoomBonusManager();
  for (int i = 0; i < 10; ++i)
    bonuses.CreateBonusAt(static_cast<MapBonusType>(i), {5 + 6 * i, 34});
  world.run(0.5);
  bonuses.CreateBonusAt(MapBonusType::Shield, {56, 20});
  bonuses.CreateBonusAt(MapBonusType::SuperPower, {8, 20});
  world.run(1);
  tank("Bolt").TankRenderer().StartFreeze();
  tank("Marten").TankRenderer().PlayAnimationInvincibility();
  world.room().BombManager().PlaceBomb({26, 44}, &tank("me"));
  me.keys.moveUp = true;
  world.run(0.8);
  me.keys = {};
  for (const char* name : {"Marten", "Quiet Oak", "Bolt"})
    tank(name).TankShooting().Fire();
  world.run(0.3);
  tank("me").TankShooting().Fire();
  world.run(0.08);
  FieldWorld::save(me, "fight");
  FieldWorld::save(me, "fight-small", 1280, 720);
  tank("OldRustyKettle16").OnHitDamage(100'000'000);
  tank("Quiet Oak").OnHitDamage(22'500);
  auto* bomb = world.room().BombManager().PlaceBomb({44, 44}, &tank("me"));
  world.run(0.2);
  bomb->Detonate();
  world.run(0.3);
  FieldWorld::save(me, "explosions");
  tank("me").TankStatus().limitVisibleRange = 14;
  world.run(0.7);
  FieldWorld::save(me, "dark");
  EXPECT_EQ(me.errors, "");

  const auto picture = FieldWorld::picture(me, 1280, 720);
  const eng::Vec2 own = me.in([&] { return me.first<eng::Camera>().toScreen(me.own()->object().worldPosition()); });
  const auto at = [&](float x, float y) {
    return picture->row(720 - static_cast<int>(own.y + y))[static_cast<int>(own.x + x)] & 0xffffff;
  };
  EXPECT_EQ(at(27, 0), 0xffb629u);  // the ring of the own tank
}

// Hulls have colours of their own, so one looks at the marks below them.
TEST(FieldPictureTest, FriendsAndFoesInTheSameSpot) {
  FieldWorld world;
  world.playOn("Team_Arena");
  struct Place {
    const char *name, *picture;
    int team;
    Point point;
    GameServer::Direction view;
  };
  const Place places[] = {
      {"me", "rare/103418", 1, {32, 33}, Up},           {"Anna", "common/2220", 1, {39, 35}, Left},
      {"Boris", "legendary/200614", 2, {36, 31}, Left}, {"Clara", "common/25301", 2, {27, 33}, Right},
      {"Dora", "rare/104207", 3, {32, 27}, Down},       {"Otto", "common/21111", 3, {27, 28}, Right}};
  for (const Place& place : places)
    world.invite(place.name, place.team).tank->urlToImageTank =
        std::string("resources://images/tanks/generated/") + place.picture + "/half.png";
  world.start();
  auto& me = world.watch("me");
  ASSERT_TRUE(world.runUntil([&] { return me.drives(); })) << world.logs();
  for (const Place& place : places) {
    world.server->tank(place.name)->TeleportAt(place.point);
    world.server->tank(place.name)->TankMoving().SetViewDirection(place.view);
  }
  world.room().RoomBonusManager().CreateBonusAt(MapBonusType::SuperPower, {33, 40});
  for (const Point leaves : {Point{27, 27}, Point{38, 26}})
    world.room().RoomBonusManager().CreateBonusAt(MapBonusType::Shield, leaves);
  world.run(1.5);
  FieldWorld::save(me, "teams", 1280, 720);
  FieldWorld::save(me, "teams-large", 1920, 1080);
  EXPECT_EQ(me.errors, "");
}

TEST(FieldPictureTest, BasesShowWhatIsLeftOfThem) {
  FieldWorld world;
  world.playOn("Team_01");
  for (int i = 0; i < 3; ++i)
    world.invite(i ? std::to_string(i) : "me", i + 1);
  world.request.modeType = GameServer::MatchModeType::BaseCapture;
  world.request.captureBaseSettings.emplace().baseHealth = 24;
  world.start();
  auto& me = world.watch("me");
  ASSERT_TRUE(world.runUntil([&] { return me.drives(); })) << world.logs();
  world.run(0.5);
  for (auto* base : world.server->engine.root().activeBelow<GameServer::NetworkBaseRoomObject>()) {
    base->countBaseLive = std::array{24, 19, 0}[static_cast<std::size_t>(base->teamId() - 1)];
    (*world.room().teams.find(base->teamId()))->countBaseLive = base->countBaseLive();
  }
  auto& late = world.watch("1");
  ASSERT_TRUE(world.runUntil([&] { return late.drives(); })) << world.logs();
  world.run(0.3);
  FieldWorld::save(me, "bases");
  for (FieldWorld::Player* player : {&me, &late}) {
    std::set<std::string> seen;
    for (auto* base : player->engine.root().activeBelow<BaseRender>())
      seen.insert(base->object().find("Picture")->get<eng::SpriteRenderer>()->sprite->picture);
    EXPECT_EQ(seen, (std::set<std::string>{"base-1", "base-damaged-2", "base-destroyed-3"})) << player->id;
    EXPECT_EQ(player->errors, "");
  }
}

TEST(FieldPictureTest, MapsOfOtherSizes) {
  for (const char* map : {"Map_Courtyard", "Team_Long_Field"}) {
    FieldWorld world;
    world.playOn(map);
    world.invite("me", 1);
    world.invite("foe", 2);
    world.start();
    auto& me = world.watch("me");
    ASSERT_TRUE(world.runUntil([&] { return me.drives(); })) << world.logs();
    world.run(0.5);
    FieldWorld::save(me, map);
    me.in([&] {
      auto& camera = me.first<eng::Camera>();
      const auto& tileMap = *me.first<GameServer::NetworkRoom>().TileMap();
      const eng::Vec2 corner = camera.toScreen({});
      const eng::Vec2 other =
          camera.toScreen(eng::Vec2{static_cast<float>(tileMap.Width()), -static_cast<float>(tileMap.Height())});
      EXPECT_NEAR(std::max(other.x - corner.x, corner.y - other.y), 1080, 0.1f);
      EXPECT_NEAR(corner.x + other.x, 1920, 0.1f);
      EXPECT_NEAR(corner.y + other.y, 1080, 0.1f);
    });
  }
}
}  // namespace Quarnel::Menu
