#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Model/ClientBattleDataManager.h"
#include "Menu.Runtime/Match/Model/PropertyChangedListeners.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::Menu {
using GameServer::MatchWorld;
using GameServer::NetworkTank;
using GameServer::RoomStatus;

struct BattleDataModelTest : testing::Test {
  MatchWorld world;
  MatchWorld::Player* me = nullptr;
  eng::Subscriptions following;

  BattleDataModelTest() {
    world.request.noWaitFirstPlayer = false;
    world.invite("me");
    world.invite("foe");
    world.start();
    me = &world.join("me");
    me->in([&] { me->engine.scene().add<ClientBattleDataManager>(); });
  }
  ~BattleDataModelTest() override { following.end(); }
  BattleDataModel& model() { return me->engine.service<BattleDataModel>(); }
  bool begins() {
    return world.runUntil([&] { return model().Players.size() == 2 && model().LocalPlayer(); });
  }
};

TEST_F(BattleDataModelTest, FollowsTheMatchFromBeforeItsStartToItsEnd) {
  std::vector<RoomStatus> statuses;
  std::vector<float> times;
  std::vector<std::string> hurt;
  following.on(model().RoomStatus, [&](RoomStatus status) { statuses.push_back(status); });
  following.on(model().BattleTimerSeconds, [&](float seconds) { times.push_back(seconds); });
  following.on(model().GameEvents, [&](const GameServer::TankGameEvent& event) {
    if (std::holds_alternative<GameServer::TankDamageEvent>(event.Data))
      hurt.push_back(event.Tank->TankStatus().tankName());
  });
  ASSERT_TRUE(begins()) << world.logs();
  EXPECT_EQ(model().LocalPlayer(), me->own());
  ASSERT_TRUE(world.runUntil([&] { return model().RoomStatus() == RoomStatus::MainGamePeriod; }));
  world.server->tank("foe")->OnHitDamage(1000);
  world.run(2);
  EXPECT_EQ(hurt, std::vector<std::string>{"foe"});
  EXPECT_EQ(statuses.front(), RoomStatus::WaitFirstPlayer);
  EXPECT_EQ(times.front(), 0);
  EXPECT_NEAR(model().BattleTimerSeconds(), 298, 1.5);

  me->in([&] { me->first<GameServer::GameNetworkManager>().StopClient(); });
  EXPECT_FALSE(model().Room());
  EXPECT_EQ(model().Players.size(), 0u);
  EXPECT_EQ(model().LocalPlayer(), BattleDataModel::Tank());
  EXPECT_EQ(statuses.back(), RoomStatus::WaitFirstPlayer);
  EXPECT_EQ(times.back(), 0);
}

TEST_F(BattleDataModelTest, ATankLeavesOnlyItsOwnPlace) {
  ASSERT_TRUE(begins()) << world.logs();
  me->in([&] {
    NetworkTank &mine = *me->own(), &other = *me->tank("foe");
    other.TankStatus().playerId.value = "me";
    model().AddTank(other);
    EXPECT_EQ(model().Players["me"], &other);
    model().RemoveTank(mine);
    EXPECT_EQ(model().Players["me"], &other);
    EXPECT_EQ(model().LocalPlayer(), &mine);  // until the room ends
    model().RemoveTank(other);
    EXPECT_FALSE(model().Players.find("me"));
    model().Reset();
    EXPECT_FALSE(model().LocalPlayer());
  });
}

TEST(PropertyChangedListenersTest, TellOnlyThoseWhoAskedForTheName) {
  PropertyChangedListeners<int> listeners;
  eng::Subscriptions following;
  std::string heard;
  listeners.Invoke("armour", 1);
  listeners.AddListener(following, "armour",
                        [&](const std::string& name, int value) { heard += name + std::to_string(value); });
  listeners.Invoke("speed", 2);
  listeners.Invoke("armour", 3);
  following.clear();
  listeners.Invoke("armour", 4);
  EXPECT_EQ(heard, "armour3");
}
}  // namespace Quarnel::Menu
