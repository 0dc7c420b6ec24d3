// The menu's scene as a player meets it, and the way between the scenes.
#include "Engine/Application/ApplicationServices.h"
#include "GameServer/Rooms/TileMapManager.h"
#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Menu.Runtime/Shell/Routes/RouteManager.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class SceneFlowTest : public ScreenTest {
 protected:
  void Start() {
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(0.1);
  }
};

TEST_F(SceneFlowTest, WhoIsNotSignedInSeesTheSignInScreen) {
  Start();
  Pass(3);
  EXPECT_FALSE(MenuViewChanger::MainMenuReady());
  EXPECT_FALSE(Has("start"));
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(SceneFlowTest, WhoWasSignedInComesToTheMainMenu) {
  SignIn();
  Start();
  Pass(5);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
  Save("menu");
  EXPECT_FALSE(Has("start"));
  ClickText("Hangar");
  Pass(2);
  Save("menu-hangar");
  EXPECT_EQ(Text("info/name"), "Thunderhead") << "the one that stands in the main menu";
  ClickText("Store");
  Pass(2);
  Save("menu-store");
  EXPECT_TRUE(Has("legendary/available"));
}
TEST_F(SceneFlowTest, TheTopBarLeadsToTheWallet) {
  SignIn();
  Start();
  Pass(5);
  Click("wallet");
  Pass(2);
  Save("wallet");
  EXPECT_EQ(Text("title"), "Wallet");
  EXPECT_TRUE(Sees("Copy address"));
}
TEST_F(SceneFlowTest, AGuestWithoutTheMapIsToldItsNameAndLeaves) {
  eng::the<DirectStart>() = {"ben", {"kcp://127.0.0.1:9"}};
  engine.changeScene("scenes/GameScene.xml").forget();
  Pass(0.5);
  EXPECT_TRUE(Has("options"));
  EXPECT_FALSE(Has("back")) << "there is no menu to go back to";
  eng::the<GameServer::TileMapManager>().onMapMissing("Moon");
  Pass(0.5);
  Save("no-map");
  EXPECT_TRUE(Sees("This game has no map \"Moon\". It may be too old."));
  ClickText("Quit");
  Pass(0.5);
  EXPECT_TRUE(eng::the<eng::ApplicationServices>().quits);
}
TEST_F(SceneFlowTest, TwoWaysOutOfAMatchLoadTheMenuOnce) {  // the banner's button, and the end of the room
  engine.changeScene("scenes/MatchClient.xml").forget();
  Pass(0.1);
  GameManager::Instance().LoadMenuSceneAsync(eng::delay(2)).forget();
  Pass(1.5);
  GameManager::Instance().LoadMenuSceneAsync().forget();
  while (!engine.first<MenuViewChanger>())
    Pass(0.02);
  const eng::Ref<MenuViewChanger> first = engine.first<MenuViewChanger>();
  Pass(5);
  EXPECT_TRUE(first);
}
}  // namespace
}  // namespace Quarnel::Menu
