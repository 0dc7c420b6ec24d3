#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class AccountTest : public ScreenTest {
 protected:
  void Start() {
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(2);
  }
};

TEST_F(AccountTest, ThisDeviceLeadsThroughTheRegionsToTheMenu) {
  Start();
  Save("sign-in");
  ClickText("This device");
  Pass(4);
  Save("regions");
  ASSERT_TRUE(Sees("Choose a region"));
  Click("regions/region");
  Pass(3);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
  for (const char* tab : {"general", "controls", "region", "account"}) {
    FrameOpener::Current().Open(std::string("options/") + tab);
    Pass(2);
    Save(std::string("options-") + tab);
  }
  EXPECT_EQ(errors, std::vector<std::string>());
}
}  // namespace
}  // namespace Quarnel::Menu
