#include "Client/GarageSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Menu.Runtime/Shell/Windows/CopyToClipboardBase.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
using CopyTest = ScreenTest;

TEST_F(CopyTest, ADoubleTapCopiesTheNickname) {
  write("test.xml",
        "<canvas client='yes'><text name='name' text='Marlow'><UserCopyNickname/></text>"
        "<icon-button name='copy' icon='copy' top='300'><UserCopyNickname/></icon-button></canvas>");
  engine.make("test.xml");
  std::string& clipboard = eng::the<eng::ApplicationServices>().clipboard;
  Pass(1);
  Click("copy");
  EXPECT_EQ(clipboard, "");  // nobody is signed in
  SignIn();
  const std::string nickname = Client::Game::Get<Client::GarageSystem>()->User()->Nickname.value();
  Click("name");
  Pass(0.6);
  Click("name");
  EXPECT_EQ(clipboard, "");
  Click("name");
  EXPECT_EQ(clipboard, nickname);
  Pass(1);
  EXPECT_TRUE(Sees("The nickname is copied"));
  clipboard = "";
  Click("copy");
  EXPECT_EQ(clipboard, nickname);
}
}  // namespace Quarnel::Menu
