#include "Client/GarageSystem.h"
#include "Client/StoreSystem.h"
#include "Engine/Draw/Markup.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using Client::Game, Client::GarageSystem;

class StoreTest : public ScreenTest {
 protected:
  StoreTest() {
    for (const std::string name : {"hangar", "wallet"})
      write("menu/" + name + ".xml",
            "<screen client='yes'><TabbedFrameViewBase/><PaymentNotices/><text text='The " + name + "'/></screen>");
  }
  static eng::Decimal Gold() {
    const auto user = Game::Get<GarageSystem>()->User();
    return user->Gold;
  }
  void OpenStore() {
    Open("store");
    Pass(2);
  }
};

TEST_F(StoreTest, ABoughtTankWaitsInTheHangar) {
  OpenStore();
  Save("store");
  EXPECT_EQ(Text("common/a-day") + Text("common/efficiency") + Text("common/minted"), "≈ 0.2 ZELT1.003120/5000");
  const eng::Decimal gold = Gold();
  Click("common/buy");
  Pass(1);
  Save("store-confirm");
  EXPECT_TRUE(Sees("Are you sure you want to\nbuy a Common tank?"));
  Click("mint");
  Pass(3);
  Save("store-acquired");
  EXPECT_TRUE(Sees("Resilience"));
  EXPECT_EQ(Gold(), gold - 120);
  const auto before = Game::Get<GarageSystem>()->SelectedTank();
  ClickText("Go to hangar");
  Pass(1);
  EXPECT_TRUE(Sees("The hangar"));
  const auto selected = Game::Get<GarageSystem>()->SelectedTank();
  EXPECT_NE(selected, before);
  EXPECT_TRUE(Game::Get<GarageSystem>()->GetTank(selected));
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(StoreTest, NothingIsBoughtWithoutAYesOrWithoutTheMoney) {
  OpenStore();
  const eng::Decimal gold = Gold();
  Click("box/buy");
  Pass(1);
  EXPECT_TRUE(Sees("Are you sure you want to\nbuy a Mystery Box?"));
  Click("close");
  Pass(2);
  Click("legendary/buy");
  Pass(1);
  Click("mint");
  Pass(1);
  Save("store-missing");
  EXPECT_TRUE(Sees("You are missing 19.5 ZELT"));
  EXPECT_EQ(Gold(), gold);
  ClickText("Go to wallet");
  Pass(1);
  EXPECT_TRUE(Sees("The wallet"));
}
TEST_F(StoreTest, TheLastOfAKindIsSoldForTheWholeBalance) {
  OpenStore();
  backend.TheWorld().ChangeGold(12500 - Gold());
  Pass(2);
  Click("legendary/buy");
  Pass(1);
  Click("mint");
  Pass(3);
  EXPECT_EQ(Gold(), 0);
  Click("close");
  Pass(3);
  Save("store-unavailable");
  EXPECT_TRUE(Has("legendary/unavailable") && Has("rare/available"));
  EXPECT_FALSE(Has("legendary/buy") || Has("rare/unavailable"));
}
TEST_F(StoreTest, ARefusalIsToldAndTheNextTryCounts) {
  OpenStore();
  DefaultExceptionHandlerManager::Instance();
  Click("common/buy");
  Pass(1);
  Click("mint");
  const eng::Decimal left = *eng::Decimal::parse("99.996");  // 99.99 in the top bar
  backend.TheWorld().account.User.Gold = left;               // spent elsewhere while the request is on its way
  Pass(1);
  Save("store-refused");
  EXPECT_TRUE(Sees("You don't have enough money"));
  Pass(3);
  EXPECT_EQ(Gold(), left);
  Click("common/buy");
  Pass(1);
  Click("mint");
  Pass(1);
  EXPECT_TRUE(Sees("You are missing 20.01 ZELT"));
}
TEST_F(StoreTest, APlayerWhoLeavesTheStorePaysOnce) {
  OpenStore();
  const eng::Decimal gold = Gold();
  const std::size_t tanks = Game::Get<GarageSystem>()->Tanks.size();
  Click("rare/buy");
  Pass(1);
  Click("mint");
  Open("hangar");
  Pass(2);
  EXPECT_EQ(Gold(), gold - 480);
  EXPECT_EQ(Game::Get<GarageSystem>()->Tanks.size(), tanks + 1);
  EXPECT_TRUE(std::ranges::any_of(Game::Get<GarageSystem>()->Tanks, [&](const auto& tank) {
    return Sees(eng::coloured(tank.second->ShortName.value_or(""), "yellow") + " stands in your hangar");
  }));
}
TEST_F(StoreTest, ALostAnswerIsNotToldAfterItsPurchase) {
  OpenStore();
  DefaultExceptionHandlerManager::Instance();
  const eng::Decimal gold = Gold();
  backend.slowest = 0.02;
  Click("common/buy");
  Pass(1);
  Click("mint");
  while (backend.TheWorld().account.User.Gold == gold)
    Step();
  backend.losses = 1;
  while (errors.empty())
    Step();
  backend.losses = 0;
  for (int second = 0; second < 8; ++second, Pass(1))
    EXPECT_FALSE(Sees("No answer came. Your account is being read anew")) << second;
  EXPECT_EQ(Gold(), gold - 120);
}
}  // namespace
}  // namespace Quarnel::Menu
