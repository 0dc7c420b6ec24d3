#include <gtest/gtest.h>
#include "Tests/Engine/Base/StartedProgram.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace Quarnel {
class ClientTest : public testing::Test, public TemplateFolder {
 protected:
  ClientTest() {
    ::setenv("SDL_VIDEODRIVER", "dummy", 1);
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    ::setenv("XDG_DATA_HOME", folder.c_str(), 1);
  }
};

TEST_F(ClientTest, LeadsFromTheMenuIntoAMatchAndBack) {
  StartedProgram server("Apps.MatchServer", {"--host=127.0.0.1", "--kcp=0", "--ws=0"});
  const std::string address = "kcp" + server.lineAfter("Listening at kcp");
  StartedProgram game("Apps.Client",
                      {"--debug.quick_connect_address=" + address, "--debug.quick_connect_player_id=player_0"});
  game.lineAfter("success authorized to game server");
  game.lineAfter("Create");  // the map
  server.stop();
  game.lineAfter("The main menu stands");
  EXPECT_EQ(game.stop(), 0) << game.log();
}
TEST_F(ClientTest, TellsWhatIsWrongWithItsOptions) {
  StartedProgram game("Apps.Client", {"--battle=perhaps"});
  EXPECT_NE(game.end(), 0);
  EXPECT_NE(game.log().find("--battle is yes or no"), std::string::npos) << game.log();
}
}  // namespace Quarnel
