#include <set>
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "GameServer/Tanks/NetworkBaseRoomObject.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
struct GeneratedRoomTest : testing::Test {
  GeneratedRoomTest() { context.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>()); }
  static std::string teams(const RoomCreateData& request) {
    std::string all;
    for (const PlayerData& player : request.players)
      all += std::to_string(player.team);
    return all;
  }
  eng::Context context;
  eng::Context::Scope scope{context};
};

TEST_F(GeneratedRoomTest, EveryTeamHasABaseAndAnEnemy) {
  const std::pair<const char*, std::vector<std::string>> cases[] = {
      {"Team_Two_Forts", {"12", "112", "1122", "11122", "111222"}},
      {"Team_Arena", {"12", "123", "1122", "11223", "112233"}}};
  for (auto& [map, teamsOf] : cases)
    for (const std::string& expected : teamsOf) {
      const std::string players = std::to_string(expected.size());
      GeneratedRoom room;
      room.Set("mode", "BaseCapture");
      room.Set("map", map);
      room.Set("players", players);
      MatchWorld world;
      world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
      world.request = room.Request();
      EXPECT_EQ(teams(world.request), expected) << map;
      world.start();
      std::set<int> bases, sides;
      for (const auto* base : world.server->engine.root().activeBelow<NetworkBaseRoomObject>())
        bases.insert(base->teamId());
      for (const NetworkTank* tank : world.room().TanksInMap().Tanks())
        sides.insert(tank->TeamId());
      EXPECT_EQ(bases, sides) << map << " " << players;
    }
}
TEST_F(GeneratedRoomTest, BotsMakeTeamsEqual) {
  const auto teamsOf = [](const char* mode, const char* map, const char* players) {
    GeneratedRoom room = GeneratedRoom::AgainstBots();
    room.Set("mode", mode);
    room.Set("map", map);
    room.Set("players", players);
    return teams(room.Request());
  };
  EXPECT_EQ(teamsOf("BaseCapture", "Team_Quarry", "3"), "1122");
  EXPECT_EQ(teamsOf("BaseCapture", "Team_Arena", "3"), "123");
  EXPECT_EQ(teamsOf("BaseCapture", "Team_Arena", "5"), "112233");
  EXPECT_EQ(teamsOf("CaptureFlag", "Team_Quarry", "5"), "111222");
}
TEST_F(GeneratedRoomTest, OnlyDeathMatchesAreForSingles) {  // in the others nobody could win
  for (const bool teamsFirst : {true, false}) {
    GeneratedRoom room;
    for (const bool isMode : {!teamsFirst, teamsFirst})
      isMode ? room.Set("mode", "CaptureFlag") : room.Set("teams", "no");
    EXPECT_EQ(teams(room.Request()), "111222");
    EXPECT_EQ(room.Request().MapName, "Team_01");
    room.Set("mode", "Deathmatch");
    EXPECT_EQ(teams(room.Request()), "000000");
  }
}
TEST_F(GeneratedRoomTest, HumansHaveIdsOfTheirOwn) {
  GeneratedRoom room;
  room.enableBots = true;
  room.Set("humans", "player_3,ben");
  std::string players;
  for (const PlayerData& player : room.Request().players)
    players += *player.playerId + (player.bot ? " bot, " : ", ");
  EXPECT_EQ(players, "player_3, ben, player_2 bot, player_3_ bot, player_4 bot, player_5 bot, ");
  for (auto& [option, value] : {std::pair("humans", "ann,ann"), std::pair("humans", "ann,,ben"),
                                std::pair("names", "Ann,Ann"), std::pair("players", "7")})
    EXPECT_THROW(room.Set(option, value), std::invalid_argument) << value;
}
TEST_F(GeneratedRoomTest, FriendsReadNamesAndNoPasswords) {
  GeneratedRoom room;
  room.Set("players", "3");
  room.Set("humans", "apple,pear");
  room.Set("names", "Ann,Ben");
  std::string players;
  for (const PlayerData& player : room.Request().players)
    players += *player.nickname + " " + *player.playerId + ", ";
  EXPECT_EQ(players, "Ann apple, Ben pear, player_2 player_2, ");
}
TEST_F(GeneratedRoomTest, AMatchBeginsSoonAfterTheLastPlayerHasCome) {
  GeneratedRoom room;
  room.Set("humans", "ann,ben");
  MatchWorld world;
  world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
  world.request = room.Request();
  world.request.noWaitFirstPlayer = false;
  world.start();
  eng::Latest beginning;
  beginning = BeginWithAll(&world.room(), room.humans, 3);
  const auto hasBegun = [&] { return world.room().Logic().RoomStatus() == RoomStatus::MainGamePeriod; };
  world.join("ann");
  EXPECT_FALSE(world.runUntil(hasBegun, 6));
  world.join("ben");
  EXPECT_TRUE(world.runUntil(hasBegun, 4));
}
}  // namespace Quarnel::GameServer
