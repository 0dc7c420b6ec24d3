#include "Client/GarageSystem.h"
#include "Client/VersionSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Program/ClientVersionUpdateManager.h"
#include "Menu.Runtime/Shell/Program/CrashReportManager.h"
#include "Menu.Runtime/Shell/Program/DebugConsoleManager.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class ProgramTest : public ScreenTest {
 protected:
  ProgramTest() {
    write("menu/first.xml", "<screen client='yes'><TabbedFrameViewBase/></screen>");
    Open("first");
  }
};

TEST_F(ProgramTest, AnOldProgramAsksForItsUpgradeAlsoAfterASignOut) {
  const std::string notice = "New version available. Please upgrade.";
  auto& manager = engine.makeEmpty("Version").add<ClientVersionUpdateManager>();
  Pass(1);
  EXPECT_FALSE(Sees(notice));
  eng::the<eng::ApplicationServices>().version = "0.1.0";
  Client::Game::Get<Client::VersionSystem>()->CheckVersion();
  Pass(1);
  EXPECT_TRUE(Sees(notice));
  Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  Pass(1);
  EXPECT_TRUE(Sees(notice));
  manager.object().setActive(false);
  Pass(1);
  EXPECT_FALSE(Sees(notice));
  manager.object().setActive(true);
  Pass(1);
  ClickText("OK");
  Pass(1);
  EXPECT_FALSE(Sees(notice));
}
TEST_F(ProgramTest, CrashReportsTellWhoWasPlaying) {
  CrashReportManager::Instance();
  const auto& told = eng::the<eng::ApplicationServices>().crashData;
  EXPECT_EQ(told.at("nickname"), Client::Game::Get<Client::GarageSystem>()->User()->Nickname);
  Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  EXPECT_EQ(told.at("nickname"), "-");
  EXPECT_EQ(told.at("unique_id"), "-");
}
TEST_F(ProgramTest, TheConsoleShowsTheLogWhileItIsWanted) {
  DebugConsoleManager::Instance();
  const std::string entry = "before it was opened, " + std::string(300, '?');
  eng::logError("{}\nand so on", entry);
  GlobalSettings::Instance().DebugConsole = true;
  Pass(0.1);
  Save("console");
  EXPECT_EQ(Text("entries/text"), entry + " and so on");
  const eng::Layout& line = The<eng::Layout>("entries/text");
  EXPECT_LT(line.size().y, 30) << "one line";
  eng::logInfo("and after");
  Pass(0.1);
  EXPECT_TRUE(Sees("and after"));
  EXPECT_EQ(errors.size(), 1u);  // the log goes where it went before
  GlobalSettings::Instance().DebugConsole = false;
  Pass(0.1);
  EXPECT_FALSE(Has("entries"));

  std::set<float> widths;
  for (const char* request : {"GET /user 2ms", "<color=green>GET /user 2ms</color>"}) {
    for (int i = 0; i < 20; ++i)
      eng::logInfo("{}", request);
    GlobalSettings::Instance().DebugConsole = true;
    Pass(0.1);
    widths.insert(The<eng::Label>("entries/text").preferredSize().x);
  }
  EXPECT_EQ(widths.size(), 1u) << "colours are seen, not their names";
}
}  // namespace
}  // namespace Quarnel::Menu
