#include "Engine/Application/ApplicationServices.h"
#include "Engine/Draw/Markup.h"
#include "Menu.Runtime/Account/UserNotificationViewManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class NotificationsTest : public ScreenTest {
 protected:
  void Start() {
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(2);
  }
};

TEST_F(NotificationsTest, TheyAreShownOneByOneAndDeleted) {
  SignIn();
  Start();
  auto& world = backend.TheWorld();
  world.WalletNotificationArrives({.Type = "deposit", .Status = "approved", .Currency = "usd", .Amount = 3});
  world.WalletNotificationArrives({.Type = "withdraw", .Status = "rejected"});
  Pass(3);
  Save("notification");
  EXPECT_TRUE(Sees("Wallet"));
  ClickText("OK");
  Pass(3);
  EXPECT_TRUE(Sees("Wallet"));
  ClickText("OK");
  Pass(3);
  EXPECT_TRUE(world.account.Notifications.empty());
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(NotificationsTest, TheyWaitUntilNothingElseWantsAnAnswer) {
  SignIn();
  Start();
  auto& world = backend.TheWorld();
  const eng::Task<std::string> offer = Ask("Take part?", {"Yes", "Cancel"});
  world.WalletNotificationArrives({.Type = "deposit", .Status = "approved"});
  eng::the<eng::ApplicationServices>().setTrouble("disk", "The disk is full");
  Pass(3);
  EXPECT_FALSE(Sees("Wallet"));
  EXPECT_FALSE(Sees("The disk is full"));
  Press(eng::Key::Escape);
  std::set<std::string> seen;
  for (int i = 0; i < 2; ++i) {
    Pass(1.5);
    ASSERT_NE(Sees("Wallet"), Sees("The disk is full")) << "one after the other";
    seen.insert(Sees("Wallet") ? "wallet" : "trouble");
    Press(eng::Key::Escape);
  }
  Pass(3);
  EXPECT_EQ(seen.size(), 2u);
  EXPECT_FALSE(Sees("The disk is full")) << "it was told";
}
TEST_F(NotificationsTest, OneThatWasDeletedElsewhereIsNotDeletedAgain) {
  SignIn();
  Start();
  auto& world = backend.TheWorld();
  world.WalletNotificationArrives({.Type = "deposit", .Status = "approved"});
  Pass(3);
  world.DeleteAllUserNotifications();
  Pass(1);
  const int before = backend.requests;
  ClickText("OK");
  Pass(1);
  EXPECT_EQ(backend.requests, before);
}
TEST_F(NotificationsTest, TheySayWhatIsKnown) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"id": 1, "type": "deposit", "status": "approved", "network": "bsc", "amount": 2.50})",
       "Operation Type: Deposit\nStatus: Approved\nNetwork: bsc\nAmount: 2.5"},
      {"{}", "{}"},  // without what it must have
      {"null", "null"},
      {"no JSON", "no JSON"}};
  for (const auto& [content, expected] : cases) {
    std::string seen;
    const std::string message = UserNotificationViewManager::GenerateMessage({.Content = eng::JsonValue(content)});
    for (const eng::MarkedPart& part : eng::readMarkup(message))
      seen += part.text;
    EXPECT_EQ(seen, expected);
  }
  EXPECT_EQ(UserNotificationViewManager::GenerateMessage({}), "none");
}
}  // namespace
}  // namespace Quarnel::Menu
