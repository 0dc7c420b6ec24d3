// The whole little world on its thread, while a client's engine begins on another one.
#include <gtest/gtest.h>
#include "Engine/Scene/Engine.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Match.Host/LocalWorld.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Tests/Engine/Base/TestFolder.h"

namespace Quarnel::MatchHosting {
namespace {
using namespace GameServer;
using Api::MatchSearchState;

template <class F>
bool Soon(F done) {
  for (int i = 0; i < 3000 && !done(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  return done();
}

TEST(LocalWorldTest, ASearchLeadsIntoAMatchAndAProgramsEndReturnsTheStake) {
  const TestFolder files;
  const LocalWorld::Settings settings{.save = files.folder / "world.json"};
  Api::Decimal gold;
  {
    LocalWorld world(settings);
    EXPECT_TRUE(world.Backend().IsFresh());
    eng::Engine client(std::make_shared<eng::Library>(
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("Resources").string(), eng::Library::Server));
    eng::Context::Scope scope(client);
    client.log.target = {};
    client.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
    client.changeScene("scenes/Match.xml").forget();
    client.step(0);

    auto& backend = world.Backend();
    gold = backend->ProfileGet().Gold;
    backend->address = "127.0.0.1:1";  // as a client's first request sets it
    backend->MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 25, .NetworkVersion = 15});
    backend.Skip(std::chrono::seconds(5));
    ASSERT_TRUE(Soon([&] { return backend->State() == MatchSearchState::Game; }));
    const Api::GameAddress game = *backend->MatchmakingInfo().Game;
    const std::string address = *(*game.Connections)[0];
    eng::the<Match::ClientConnectInfo>().PlayerId = *game.PlayerId;
    auto& network = *client.first<GameNetworkManager>();
    network.SetConnection(*ConnectionData::TryParse(address));
    network.StartClient();
    EXPECT_TRUE(Soon([&] {
      client.step(0.01);
      return client.first<NetworkTank>();
    })) << address;
  }
  LocalWorld next(settings);
  EXPECT_FALSE(next.Backend().IsFresh());
  EXPECT_EQ(next.Backend()->ProfileGet().Gold, gold);
}
}  // namespace
}  // namespace Quarnel::MatchHosting
