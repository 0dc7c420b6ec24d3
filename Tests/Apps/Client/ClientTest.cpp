/*
 * Starts the client as a program of its own, with SDL's dummy drivers and a data folder for each
 * test, and follows it through the lines of its log. Waiting for a line is also what orders the
 * steps: a test stops a program or changes something only after the log shows that the state is
 * reached. Exit code 0 stands for an orderly end and 1 for a start that was refused.
 */
#include <gtest/gtest.h>
#include "Tests/Engine/Base/StartedProgram.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace Quarnel {
class ClientTest : public testing::Test, public TemplateFolder {
 protected:
  // The environment is inherited by each program that a test starts, so it has to be set before
  // the first StartedProgram.
  ClientTest() {
    ::setenv("SDL_VIDEODRIVER", "dummy", 1);
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    ::setenv("XDG_DATA_HOME", folder.c_str(), 1);
  }
};

TEST_F(ClientTest, LeadsFromTheMenuIntoAMatchAndBack) {
  StartedProgram server("Apps.MatchServer", {"--host=127.0.0.1", "--kcp=0", "--ws=0"});
  // lineAfter gives only what follows the words, so the scheme is put in front again.
  const std::string address = "kcp" + server.lineAfter("Listening at kcp");
  StartedProgram game("Apps.Client", {"--verbose", "--debug.quick_connect_address=" + address,
                                      "--debug.quick_connect_player_id=player_0"});
  game.lineAfter("success authorized to game server");
  game.lineAfter("Create");  // the map
  // The end of the server is what sends the client back to the menu.
  server.stop();
  game.lineAfter("The main menu stands");
  EXPECT_EQ(game.stop(), 0) << game.log();
}
TEST_F(ClientTest, MakesAWorldOfItsOwnOnlyWhenNoOtherBackendIsChosen) {
  for (const char* other : {"--debug.dummy_mode=1", "--server_api_url=http://127.0.0.1:1"}) {
    StartedProgram game("Apps.Client", {other});
    game.lineAfter("get_it_url not defined");  // the sign-in screen stands
    EXPECT_EQ(game.stop(), 0) << game.log();
  }
  // The folder is searched to its depths, as it is the absence of the file that counts.
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
    EXPECT_NE(file.path().filename(), "world.json");
}
TEST_F(ClientTest, KeepsNothingWhereNobodyHasAFolder) {
  // Copied into a string, because the pointer from getenv may not outlive the unsetenv below.
  const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "/";
  const auto here = std::filesystem::current_path();
  ::unsetenv("XDG_DATA_HOME");
  ::unsetenv("HOME");
  // The program starts inside the empty folder, so a file written to a relative path would show up
  // there. The test itself returns at once.
  std::filesystem::current_path(folder);
  StartedProgram game("Apps.Client", {"--verbose"});
  std::filesystem::current_path(here);
  ::setenv("HOME", home.c_str(), 1);
  game.lineAfter("The main menu stands");
  EXPECT_EQ(game.stop(), 0) << game.log();
  EXPECT_TRUE(std::filesystem::is_empty(folder));
}
TEST_F(ClientTest, TellsWhatIsWrongWithItsOptions) {
  for (const auto& [option, words] :
       {std::pair("--battle=perhaps", "--battle is yes or no"), std::pair("batle", "\"batle\" is not understood"),
        std::pair("--colour=red", "There is no option --colour"), std::pair("--map=Nowhere", "There is no map Nowhere"),
        std::pair("--key=key.pem", "--certificate=FILE"), std::pair("--camera=none.png", "none.png"),
        std::pair("--backend=10.0.0.5", "--backend is an address")}) {
    StartedProgram game("Apps.Client", {option});
    EXPECT_EQ(game.end(), 1);
    EXPECT_NE(game.log().find(words), std::string::npos) << game.log();
    // Exactly one line: the user sees the reason and nothing around it.
    EXPECT_EQ(std::ranges::count(game.log(), '\n'), 1) << game.log();
  }
}
TEST_F(ClientTest, PlaysAsWhoeverIsNamed) {
  StartedProgram game("Apps.Client", {"--player=zed", "--verbose"});
  game.lineAfter("PlayerConnect");
  EXPECT_EQ(game.stop(), 0) << game.log();
  StartedProgram strange("Apps.Client", {"--humans=ann,ben", "--player=zed"});
  EXPECT_EQ(strange.end(), 1);
  EXPECT_EQ(strange.log(), "--player is one of --humans, and zed isn't\n");
}
TEST_F(ClientTest, EndsWhenNobodyCouldJoinIt) {
  StartedProgram server("Apps.MatchServer", {"--host=127.0.0.1", "--kcp=0", "--ws=0"});
  const std::string address = server.lineAfter("Listening at kcp");
  // The server holds this port already; the part behind the last colon is its number.
  StartedProgram game("Apps.Client", {"--humans=ann,ben", "--host=127.0.0.1",
                                      "--kcp=" + address.substr(address.rfind(':') + 1), "--ws=0"});
  EXPECT_EQ(game.end(), 1);
  EXPECT_NE(game.log().find("Address already in use"), std::string::npos) << game.log();
}
TEST_F(ClientTest, EndsWhereNobodyCanSeeIt) {
  ::unsetenv("SDL_VIDEODRIVER");
  StartedProgram game("Apps.Client");
  EXPECT_EQ(game.end(), 1);
  EXPECT_NE(game.log().find("There is no display"), std::string::npos) << game.log();
}
TEST_F(ClientTest, TellsWhoPlayedWhenItCrashed) {
  StartedProgram game("Apps.Client", {"--verbose"});
  game.lineAfter("The main menu stands");
  // A negative value stands for an end by that signal, so the program writes its report and still
  // dies of SIGILL.
  EXPECT_EQ(game.stop(SIGILL), -SIGILL);
  EXPECT_NE(game.log().find("The program has crashed: ILL\n"), std::string::npos) << game.log();
  EXPECT_NE(game.log().find("\nnickname: "), std::string::npos) << game.log();
}
}  // namespace Quarnel
