// The little world orders matches, the match server's engine plays them, and a player comes to them.
#include <gtest/gtest.h>
#include "Engine/Transport/MemoryTransport.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "GameServer/Tanks/NetworkRoomTeam.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTanksInMap.h"
#include "Match.Host/OrderedMatches.h"
#include "Match.Host/RoomOf.h"
#include "Match.Shared/ClientConnectInfo.h"

namespace Quarnel::MatchHosting {
namespace {
using namespace GameServer;
using Api::MatchSearchState;
using Api::StandIn::World;

class OrderedMatchesTest : public testing::Test {
 protected:
  OrderedMatchesTest() {
    eng::Context::Scope scope(client);
    client.log.target = {};
    client.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
    client.changeScene("scenes/Match.xml").forget();
    client.step(0);
  }
  static std::shared_ptr<eng::Library> Templates() {  // without pictures
    return std::make_shared<eng::Library>(
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("Resources").string(), eng::Library::Server);
  }
  template <class F>
  bool Until(F done, double seconds = 20) {
    for (double t = 0; t < seconds && !done(); t += 1 / 60.0) {
      accounts.Advance(now += std::chrono::milliseconds(17));
      matches.Step(1 / 60.0);
      client.step(1 / 60.0);
    }
    return done();
  }
  bool Is(MatchSearchState state) { return world.State() == state; }
  void Search(const char* type, int stake) {
    world.MatchmakingSearch({.TankId = "tank-1", .Type = type, .Bid = stake, .NetworkVersion = 15});
    ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Game); }));
  }
  void Join() {  // as the client does with what the search has brought
    eng::Context::Scope scope(client);
    eng::the<Match::ClientConnectInfo>().PlayerId = *world.MatchmakingInfo().Game->PlayerId;
    auto& network = *client.first<GameNetworkManager>();
    network.SetConnection(memory.client(), {"memory", "server"});
    connection = network.StartClientWithReconnectAsync(1000);
    ASSERT_TRUE(Until([&] { return Own() && Room().Logic().RoomStatus() == RoomStatus::MainGamePeriod; }));
  }
  void Disconnect() {
    eng::Context::Scope scope(client);
    connection.cancel();
    client.first<GameNetworkManager>()->StopClient();
  }
  NetworkTank* Own() {
    eng::Context::Scope scope(client);
    for (NetworkTank* tank : client.root().allBelow<NetworkTank>())
      if (tank->isOwned())
        return tank;
    return nullptr;
  }
  NetworkRoom& Room() {  // of the present search
    return *matches.Engine().first<RoomManagerServer>()->GetRoom(*world.Present().RequestId);
  }
  void KillBots() {
    eng::Context::Scope scope(matches.Engine());
    for (const NetworkTank* tank : std::vector(Room().TanksInMap().Tanks()))
      if (tank->PlayerId().starts_with("bot "))
        Room().KillPlayerAsync(tank->PlayerId(), false).forget();
  }
  Api::Decimal Gold() { return world.ProfileGet().Gold; }

  Api::Instant now = eng::now();
  OrderInbox inbox;
  Api::StandIn::Accounts accounts{[](const std::string&, const std::string&) {}, &inbox, now};
  World& world = accounts.Established();
  eng::MemoryTransport memory;
  OrderedMatches matches{inbox,
                         [this](const std::string& account, const std::function<void(Api::StandIn::Matches&)>& call) {
                           const eng::Context::Scope outside(nullptr);
                           call(accounts.Of(account));
                         },
                         memory.server()};
  eng::Engine client{Templates()};
  eng::Latest connection;
};

TEST_F(OrderedMatchesTest, TheWinnerGetsThePrizeAndTheRoomCloses) {
  const Api::Decimal gold = Gold();
  world.UserUseBooster({.Type = Api::BoosterType::Slowdown, .TankId = "tank-1"});
  const Api::TankDto tank = world.GetMeTankByUniqueId("tank-1");
  Search("capture_the_flag", 25);
  Join();
  EXPECT_EQ(Own()->TankStatus().currentArmor(), tank.Stats->Armor) << "the tank is the one from the menu";
  EXPECT_EQ(Own()->TankStatus().tankName(), "Marlow");
  std::string names;
  for (const std::optional<PlayerData>& player : Room().players)
    names += *player->nickname + " ";
  std::string shown;
  for (const auto& player : *world.Present().Search->GroupPreview->Players)
    shown += *player->Nickname + " ";
  EXPECT_EQ(names, shown);

  world.GameForceExit();
  ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Completed); }));
  EXPECT_TRUE(world.Present().Result->ForceQuit);
  EXPECT_EQ(Gold(), gold - 25);
  EXPECT_FALSE(world.GetMeTankByUniqueId("tank-1").Booster) << "it is used up";
  Disconnect();
  EXPECT_TRUE(Until([&] { return matches.IsIdle(); })) << "bots don't play on alone";
}
TEST_F(OrderedMatchesTest, TheLastOneStandingWins) {
  const Api::Decimal gold = Gold();
  Search("death_match", 5);
  Join();
  KillBots();
  ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Completed); }));
  EXPECT_EQ(world.Present().Result->Position, 1);
  EXPECT_EQ(Gold(), gold - 5 + 27);
  world.GameMarkResultConsumed(*world.Present().RequestId);
  Search("death_match", 5);
  Disconnect();
  Join();  // into the second room, though the first may still be there
  EXPECT_EQ(Room().roomId(), *world.Present().RequestId);
}
TEST_F(OrderedMatchesTest, TheLosersOfASiegeDieWithTheirBase) {
  Search("base_capture", 5);
  Join();
  {
    eng::Context::Scope scope(matches.Engine());
    NetworkTank& player = *matches.Engine()
                               .first<RoomManagerServer>()
                               ->GetRoomPlayer(*world.Present().RequestId, *world.MatchmakingInfo().Game->PlayerId)
                               ->tank;
    player.team()->countBaseLive = 0;
    EXPECT_EQ(player.TankStatus().currentArmor(), 0);
  }
  ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Completed); }));
  const auto& result = *world.Present().Result;
  EXPECT_EQ(result.Position, 2);
  EXPECT_TRUE(result.Destroyed);
  EXPECT_EQ(result.Deaths, 1);
}
TEST_F(OrderedMatchesTest, ASiegeThatNobodySurvivesGivesTheStakesBack) {
  const Api::Decimal gold = Gold();
  Search("base_capture", 5);
  Join();
  {
    eng::Context::Scope scope(matches.Engine());
    for (const auto& [id, team] : Room().teams)
      team->countRespawnsTankByBase = 0;
    for (NetworkTank* tank : std::vector(Room().TanksInMap().Tanks()))
      tank->DoDeath(nullptr);
  }
  ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Completed); }));
  EXPECT_EQ(world.Present().Result->Position, 0);
  EXPECT_EQ(Gold(), gold);
}
TEST_F(OrderedMatchesTest, APlayerWhoNeverComesGetsTheStakeBack) {
  const Api::Decimal gold = Gold();
  Search("death_match", 100);
  EXPECT_TRUE(Until([&] { return Is(MatchSearchState::Cancelled); }, 40)) << "nobody has come in time";
  EXPECT_EQ(Gold(), gold);
  Search("death_match", 100);
  world.GameForceExit();
  EXPECT_TRUE(Until([&] { return Is(MatchSearchState::Cancelled); }));
  EXPECT_EQ(Gold(), gold);
  world.MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 100});
  Until([&] { return Is(MatchSearchState::PrepareGame); });
  world.MatchmakingCancel();  // while the room is being made
  EXPECT_TRUE(Until([&] { return matches.IsIdle(); }));
  EXPECT_TRUE(Is(MatchSearchState::Cancelled));
  EXPECT_EQ(Gold(), gold);
}
TEST_F(OrderedMatchesTest, AnOrderThatFailsLeavesTheOthersAlone) {
  matches.Engine().log.target = {};
  world.MatchmakingSearch({.TankId = "tank-1", .Type = "fast_match"});
  EXPECT_TRUE(Until([&] {
    inbox.Leave("nobody", "no match", "no player");
    return Is(MatchSearchState::Game);
  }));
}
TEST(RoomOfTest, TheRulesOfAMatchTypeReachTheRoom) {
  eng::Context context;
  const eng::Context::Scope scope(context);
  Api::MatchModeConfig mode{.BonusBlacklist = {{"air_strike"}},
                            .Tasks = {{Api::ManagedTaskDto{.Name = "spawn_default_bonuses"},
                                       Api::ManagedTaskDto{.Enabled = true,
                                                           .TriggerName = "at_time",
                                                           .TriggerArgs = eng::JsonValue::parse(R"({"time":5})"),
                                                           .ActionName = "spawn_bonus",
                                                           .ActionArgs = eng::JsonValue::parse(R"({"type":"fly"})")}}},
                            .CaptureFlagSettings = Api::GSCaptureFlagSettings{.FlagsForWin = 1},
                            .CaptureBaseSettings = Api::GSCaptureBaseSettings{.BaseHealth = 9, .TeamRespawnCount = 0},
                            .TeamsCount = 2,
                            .MatchMode = Api::GSMatchMode::CaptureBase};
  const RoomCreateData room = RoomOf({.mode = mode});
  EXPECT_EQ(room.bonusBlacklist, std::vector{MapBonusType::AirStrike});
  ASSERT_EQ(room.tasks.size(), 2u);
  EXPECT_FALSE(room.tasks[0].Enabled);
  EXPECT_EQ(std::get<TaskTriggerAtTime>(room.tasks[1].Trigger).Time, 5);
  EXPECT_EQ(std::get<SpawnBonusAction>(room.tasks[1].Action).Type, MapBonusType::Fly);
  EXPECT_EQ(room.captureFlagSettings->flagsForWin, 1);
  EXPECT_EQ(room.captureFlagSettings->additionTime, CaptureFlagSettings().additionTime) << "the room's own";
  EXPECT_EQ(room.captureBaseSettings->baseHealth, 9);
  EXPECT_EQ(room.captureBaseSettings->teamRespawnCount, 0);
  mode.BonusBlacklist->push_back("a misspelt one");
  EXPECT_THROW(RoomOf({.mode = mode}), std::invalid_argument);
}
TEST_F(OrderedMatchesTest, EveryMapOfEveryKindOpens) {
  for (const auto& [key, mode] : Api::StandIn::Tables::matchTypes)
    for (const auto& map : mode.Maps.value_or(std::vector<Api::Text>())) {
      SCOPED_TRACE(key + " " + *map);
      world.MatchmakingSearch({.TankId = "tank-2", .Type = key, .Bid = (*mode.Bids)[0]});
      ASSERT_TRUE(Until([&] { return Is(MatchSearchState::Game); }));
      std::map<int, int> teams;
      for (const std::optional<PlayerData>& player : Room().players)
        ++teams[player->team];
      EXPECT_EQ(static_cast<int>(teams.size()), mode.TeamsCount);
      {
        eng::Context::Scope scope(matches.Engine());
        EXPECT_EQ(Room().TileMap()->mapName(), *map);
      }
      world.GameForceExit();
      ASSERT_TRUE(Until([&] { return matches.IsIdle(); }));
    }
}
}  // namespace
}  // namespace Quarnel::MatchHosting
