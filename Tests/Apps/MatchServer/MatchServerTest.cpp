/*
 * Starts the match server as a program of its own. The first test joins it with real clients that
 * run inside the test, over kcp and over ws; the others start it with options it has to refuse,
 * and read the reason from its log. Ports are given as 0, so the system picks free ones and the
 * log tells which.
 */
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Network/ClientConnectionManager.h"
#include "Tests/Engine/Base/StartedProgram.h"
#include "Tests/Engine/Base/TestCertificate.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
TEST(MatchServerTest, IsJoinedOverEachTransportAndTellsOfItsRoomsWithoutAnyId) {
  StartedProgram server("Apps.MatchServer",
                        {"--host=127.0.0.1", "--kcp=0", "--ws=0", "--rooms=2", "--humans=ann-secret,ben-secret"});
  MatchWorld world;
  world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
  struct Case {
    const char *id, *name;
    std::string scheme;
  };
  // The two ids lead into different rooms: the one that ends in -2 makes room 2 begin. In room 1
  // one of the two named humans is still awaited.
  for (const auto& [id, name, scheme] : {Case{"ann-secret", "player_0", "kcp"}, {"ben-secret-2", "player_7", "ws"}}) {
    const std::string address = scheme + server.lineAfter("Listening at " + scheme);
    MatchWorld::Player player(world, MatchWorld::library(eng::Library::Server), "scenes/MatchClient.xml");
    player.id = name;
    player.in([&] {
      auto& info = eng::the<Match::ClientConnectInfo>();
      info.PlayerId = id;
      info.Connections = {address};
    });
    using Time = std::chrono::steady_clock;
    const auto begin = Time::now();
    // The server lives in another process and in real time, so the client is stepped by the time
    // that has really passed. After a minute without success the loop gives up and the check below
    // shows both logs.
    for (auto last = begin; !player.drives() && last - begin < std::chrono::minutes(1);) {
      const auto now = Time::now();
      // exchange hands back the time of the last step while it stores the new one, so the steps
      // add up without a gap.
      player.engine.step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
    EXPECT_TRUE(player.drives()) << address << "\n" << player.log << server.log();
    EXPECT_EQ(player.errors, "");
  }
  EXPECT_EQ(server.stop(), 0) << server.log();
  for (const char* words : {"Room 1 begins, and waits for 1 more\n", "Room 2 begins", "Closing all rooms"})
    EXPECT_NE(server.log().find(words), std::string::npos) << words << "\n" << server.log();
  // Both ids contain this word, so one search finds either of them in the log.
  EXPECT_EQ(server.log().find("secret"), std::string::npos) << server.log();
}
TEST(MatchServerTest, TellsWhatIsWrongWithItsOptions) {
  for (const auto& [option, words] :
       {std::pair("--ws=http", "--ws is a port"), std::pair("--colour=red", "colour"),
        std::pair("--key=key.pem", "--certificate=FILE"), std::pair("--certificate=certificate.pem", "--key=FILE")}) {
    // A key and a certificate only work as a pair, so each one given alone must name the option
    // that is lacking.
    StartedProgram server("Apps.MatchServer", {option});
    EXPECT_EQ(server.end(), 1);
    EXPECT_NE(server.log().find(words), std::string::npos) << server.log();
  }
}
TEST(MatchServerTest, TellsWhyItCanNotListenBeforeItSaysThatItDoes) {
  const eng::TestCertificate own, another;
  const std::string nowhere = own.file() + ".old", folder = std::filesystem::path(own.file()).parent_path();
  struct Case {
    std::string certificate, key, words;
  };
  // The cases go from files that don't exist, over files that hold the wrong thing, to a valid key
  // that doesn't fit the certificate. Swapping the two files of one pair gives the cases where
  // something is there but not what is asked for.
  const Case cases[] = {
      {nowhere, own.keyFile(), "The certificate " + nowhere + ": No such file or directory"},
      {own.file(), nowhere, "The key " + nowhere + ": No such file or directory"},
      {own.keyFile(), own.file(), "The certificate " + own.keyFile() + ": there is none"},
      {own.file(), own.file(), "The key " + own.file() + ": there is none"},
      {own.file(), folder, "The key " + folder + ": there is none"},
      {own.file(), another.keyFile(), "The key " + another.keyFile() + ": it belongs to another certificate"}};
  for (const auto& [certificate, key, words] : cases) {
    StartedProgram server("Apps.MatchServer",
                          {"--host=127.0.0.1", "--kcp=0", "--ws=0", "--certificate=" + certificate, "--key=" + key});
    EXPECT_EQ(server.end(), 1);
    EXPECT_NE(server.log().find("error: " + words), std::string::npos) << server.log();
    // Two lines in all leave no room for a further one that claims to listen.
    EXPECT_EQ(std::ranges::count(server.log(), '\n'), 2) << server.log();
  }
}
}  // namespace Quarnel::GameServer
