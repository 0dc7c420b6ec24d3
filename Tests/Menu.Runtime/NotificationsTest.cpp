#include "Engine/Draw/Markup.h"
#include "Menu.Runtime/Account/UserNotificationViewManager.h"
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
  ClickText("Ok");
  Pass(3);
  EXPECT_TRUE(Sees("Wallet"));
  ClickText("Ok");
  Pass(3);
  EXPECT_TRUE(world.account.Notifications.empty());
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(NotificationsTest, TheySayWhatIsKnown) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"id": 1, "type": "deposit", "status": "approved", "network": "bsc", "amount": 2.50})",
       "Operation Type: Deposit\nStatus: Approved\nNetwork: bsc\nAmount: 2.5"},
      {"{}", "{}"},  // without what it must have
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
