#include "Tests/GameServer/Ai/BotMatch.h"

namespace Quarnel::GameServer {
namespace {
struct BotMatchTest : testing::TestWithParam<MatchModeType> {};

TEST_P(BotMatchTest, EndsAndNobodyGetsStuck) {
  GeneratedRoom room;
  room.matchModeType = GetParam();
  room.teams = room.matchModeType != MatchModeType::Deathmatch;
  room.mapName = room.teams ? "Team_Quarry" : "Map_Old_Town";
  room.humans.clear();
  room.enableBots = true;
  BotMatch match(room);
  EXPECT_TRUE(match.playToEnd(300));
  EXPECT_EQ(match.watch.stuck, std::vector<std::string>());
  EXPECT_EQ(match.world.server->errors, "");
}
INSTANTIATE_TEST_SUITE_P(AllModes, BotMatchTest,
                         testing::Values(MatchModeType::Deathmatch, MatchModeType::CaptureFlag,
                                         MatchModeType::BaseCapture));
}  // namespace
}  // namespace Quarnel::GameServer
