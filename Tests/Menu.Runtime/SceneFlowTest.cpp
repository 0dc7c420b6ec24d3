// The menu's scene as a player meets it, and the way between the scenes.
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
