// All threads of the game at once, in real time: the menu and the match that one sees, the world inside, the server
// that plays its matches, and their networks. Finds data races when it runs under the thread checker, as ./test does.
#include <thread>
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Http/Http.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Match.Host/LocalWorld.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
class ThreadsTest : public GameTest {
 protected:
  ThreadsTest() {
    engine.provide<GameServer::IMapInstanceService>(std::make_unique<GameServer::MapInstanceServiceObject>());
    eng::the<eng::ApplicationServices>().startSettings["server_api_url"] = world.Address();
  }
  void Step() override {
    eng::the<eng::Http>().update();
    engine.step(0.02);
    std::this_thread::sleep_until(_next);
    _next = std::max(_next, std::chrono::steady_clock::now()) + std::chrono::milliseconds(20);
  }
  template <class F>
  void Until(const char* what, F done) {
    for (double t = 0; t < 60 && !done(); t += 0.02)
      Step();
    ASSERT_TRUE(done()) << what << " never came. " << fmt::format("{}", fmt::join(errors, "\n"));
  }
  MatchHosting::LocalWorld world{{}};

 private:
  std::chrono::steady_clock::time_point _next = std::chrono::steady_clock::now();
};

TEST_F(ThreadsTest, FromTheMenuIntoAMatchAndBack) {
  auto& authorization = *Client::Game::Get<Client::AuthorizationSystem>();
  authorization.AuthOverDeviceIdAsync({.DeviceId = "this"}).forget();
  Until("the sign-in", [&] { return authorization.Authorized(); });
  engine.changeScene("scenes/1_Menu.xml").forget();
  Until("the main menu", [] { return MenuViewChanger::MainMenuReady(); });
  Pass(1);
  ClickText("Quick battle");
  Pass(1.5);
  Click("start");
  Until("the match", [] {
    return eng::the<BattleDataModel>().LocalPlayer() &&
           eng::the<BattleDataModel>().RoomStatus() == GameServer::RoomStatus::MainGamePeriod;
  });
  Pass(1);
  Click("back");
  Pass(0.5);
  ClickText("Yes");
  Until("the reward", [&] { return Sees("Accept"); });
  Pass(1);
  ClickText("Accept");
  Pass(1);
  EXPECT_EQ(Text("title"), "Quick battle");
  EXPECT_EQ(errors, std::vector<std::string>());
}
}  // namespace Quarnel::Menu
