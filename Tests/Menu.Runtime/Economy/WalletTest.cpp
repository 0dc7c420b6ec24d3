#include "Client/GarageSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class WalletTest : public ScreenTest {
 protected:
  void Show(const std::string& tab) {
    Open("wallet/" + tab);
    Pass(2);
  }
  void Enter(std::string_view field, const std::string& amount) {
    auto& input = The<eng::TextField>(std::string(field) + "/input");
    input.focus();
    input.selectAll();
    Press(eng::Key::Backspace);
    for (const char letter : amount)
      Type({letter});
  }
  std::string Amount(std::string_view field) { return The<eng::TextField>(std::string(field) + "/input").text(); }
  bool CanPress(std::string_view button) { return The<eng::Button>(button).isUsable(); }
  template <class F>
  void Until(F done) {
    for (int frames = 0; frames < 1000 && !done(); ++frames)
      Step();
    EXPECT_TRUE(done());
  }
  std::string Balance() { return Text("gold") + " " + Text("usd"); }
};

TEST_F(WalletTest, TellsWhatThePlayerOwns) {
  Show("deposit");
  EXPECT_EQ(Balance(), "12 480.5 1 904.352");
  EXPECT_EQ(Text("rate"), "1 ZELT = 0.0475 USD");
  EXPECT_EQ(Text("account"), "0x4F2...9aB");
  Click("copy");
  EXPECT_EQ(eng::the<eng::ApplicationServices>().clipboard, "0x4F2c81D7e0A96b35CeF4108B7a2D9e63f5C0b9aB");
  EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(WalletTest, BothSidesOfAConversionCanBeTyped) {
  Show("convert");
  EXPECT_FALSE(CanPress("trade"));
  Save("convert-empty");
  EXPECT_EQ(Text("from/message/text"), "Enter an amount");
  Enter("from", "2500");
  EXPECT_EQ(Amount("to"), "118.75");
  Save("convert");
  Enter("to", "95");
  EXPECT_EQ(Amount("from"), "2 000");
  EXPECT_TRUE(CanPress("trade"));
  Enter("to", "");
  EXPECT_EQ(Amount("from"), "0");
  EXPECT_FALSE(CanPress("trade"));
  Enter("from", "5");
  Save("convert-failed");
  EXPECT_EQ(Text("from/message/text"), "At least 10 ZELT");
  Click("max");
  EXPECT_EQ(Amount("from"), "12 480.5");
  Click("swap");
  EXPECT_EQ(Amount("to"), "237 129.5");
  EXPECT_EQ(Text("from/message/text"), "You have only 1 904.352 USD");
}
TEST_F(WalletTest, AllThatThePlayerOwnsCanBeConverted) {
  backend.TheWorld().ChangeGold(*eng::Decimal::parse("-12468.1543211"));
  Show("convert");
  Click("max");
  EXPECT_EQ(Amount("from"), "12.345679") << "a bit more than there is";
  EXPECT_TRUE(CanPress("trade"));
  Click("trade");
  Pass(3);
  ClickText("OK");
  Pass(1);
  EXPECT_EQ(Text("gold"), "0");
}
TEST_F(WalletTest, NoMoreIsFilledInThanMayBeConverted) {
  backend.TheWorld().ChangeGold(200000);
  Show("convert");
  Click("max");
  EXPECT_EQ(Amount("from"), "100 000");
  EXPECT_TRUE(CanPress("trade"));
}
TEST_F(WalletTest, ASlowFrameDoesNotConvertAnOlderAmount) {
  Show("convert");
  Enter("to", "4.75");
  const auto& trade = The<eng::Layout>("trade");
  const eng::Vec2 at = trade.toScreen(trade.rect().centre());
  auto& input = eng::the<eng::Input>();
  input.put({.kind = eng::InputEvent::Text, .text = "95"});
  input.put({.kind = eng::InputEvent::PointerDown, .at = at});
  input.put({.kind = eng::InputEvent::PointerUp, .at = at});
  Pass(3);
  EXPECT_TRUE(Sees("100.2 ZELT converted\nto 4.7595 USD"));
}
TEST_F(WalletTest, NoAmountIsTooLongToBeConverted) {
  Show("convert");
  for (int directions = 0; directions < 2; ++directions) {
    for (const char* side : {"from", "to"}) {
      Enter(side, std::string(30, '9'));
      Pass(0.1);
      EXPECT_FALSE(CanPress("trade"));
    }
    Click("swap");
  }
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(WalletTest, AConversionIsPaidOnceAndARefusalBringsTheNewTerms) {
  Show("convert");
  Enter("from", "100");
  Click("trade");
  EXPECT_FALSE(CanPress("trade"));
  Pass(3);
  EXPECT_TRUE(Sees("100 ZELT converted\nto 4.75 USD"));
  Save("converted");
  ClickText("OK");
  Pass(1);
  EXPECT_EQ(Balance(), "12 380.5 1 909.102");
  EXPECT_EQ(Amount("from"), "0");

  Enter("from", "100");
  backend.TheWorld().TermsChange();
  Click("trade");
  Pass(3);
  EXPECT_EQ(Amount("from") + " " + Amount("to"), "100 4.56");
  EXPECT_EQ(Balance(), "12 380.5 1 909.102");
  Click("swap");  // these terms don't sell gold, but the way back stays open
  Pass(0.1);
  Save("convert-closed");
  EXPECT_EQ(Text("from/message/text"), "USD can't be converted into ZELT now");
  EXPECT_FALSE(CanPress("trade"));
  Click("swap");
  Pass(0.1);
  Click("trade");
  Pass(3);
  EXPECT_TRUE(Sees("100 ZELT converted\nto 4.56 USD"));
}

TEST_F(WalletTest, ADoubleClickDoesNotAgreeToNewTerms) {
  Show("convert");
  const std::string before = Balance();
  Enter("from", "100");
  backend.TheWorld().TermsChange();
  backend.slowest = 0.05;
  Click("trade");
  Until([&] { return CanPress("trade"); });
  EXPECT_EQ(Amount("to"), "4.56");
  Click("trade");
  Pass(1);
  EXPECT_EQ(Balance(), before);
  Click("trade");
  Pass(1);
  EXPECT_NE(Balance(), before);
}

TEST_F(WalletTest, ALostAnswerLeavesNothingToPayAgainAndTellsWhatHasBecomeOfIt) {
  for (const bool arrives : {true, false}) {
    Show("convert");
    const std::string before = Balance();
    Enter("from", "100");
    Click("trade");
    arrives ? Until([&] { return backend.TheWorld().account.User.Gold < 12480; }) : void();
    backend.losses = 1;
    Until([&] { return Amount("from") == "0"; });
    EXPECT_TRUE(Sees("No answer came. The history tells whether it was paid"));
    EXPECT_FALSE(CanPress("trade"));
    Save("convert-unanswered");
    backend.losses = 0;
    Pass(12);
    EXPECT_EQ(Text("from/message/text"),
              arrives ? "It was paid, though no answer came" : "Not paid so far. It may still come");
    EXPECT_EQ(Balance() == before, !arrives);
    Enter("to", "4.75");
    Click("trade");
    Pass(3);
    ClickText("OK");
    Pass(1);
    EXPECT_EQ(Text("from/message/text"), "Enter an amount") << "that was another payment";
    Enter("from", "");
    EXPECT_EQ(Text("from/message/text"), "Enter an amount");
  }
  Show("withdraw");
  Enter("amount", "100");
  Click("pay-out");
  backend.losses = 1;
  Until([&] { return Amount("amount") == "0"; });
  backend.losses = 0;
  Pass(5);
  EXPECT_FALSE(CanPress("pay-out"));
}
TEST_F(WalletTest, APaymentIsAlsoToldOnAnotherScreen) {
  const std::tuple<const char*, const char*, const char*, const char*> payments[] = {
      {"convert", "from", "trade", "Your money is converted"},
      {"withdraw", "amount", "pay-out", "Your withdrawal is on its way"}};
  for (const auto& [tab, field, button, notice] : payments) {
    Show(tab);
    Enter(field, "100");
    Click(button);
    Open("leaderboards");
    Pass(0.5);
    EXPECT_TRUE(Sees(notice));
    Pass(1);
    Save(std::string(tab) + "-elsewhere");
    const auto heightOf = [&](const char* what, std::size_t corner) {
      return The<eng::Layout>(what).corners()[corner].y;
    };
    EXPECT_LT(heightOf("toasts/label", 2), heightOf("tabs", 0)) << "it covers the tabs";
  }
}
TEST_F(WalletTest, AnAddressIsMadeForADeposit) {
  Show("deposit");
  Save("deposit");
  ClickText("Copy address");
  std::string address = Text("address/text");
  EXPECT_EQ(std::erase(address, '\n'), 1u) << "it is seen in two equal lines";
  EXPECT_EQ(eng::the<eng::ApplicationServices>().clipboard, address);
  EXPECT_TRUE(Sees("Copied"));
  EXPECT_TRUE(Text("address/info").ends_with("MIN: 20 USDT (BEP-20)")) << Text("address/info");
  Click("network");
  Pass(0.5);
  ClickText("USDC (ethereum)");
  Pass(0.5);
  Save("deposit-create");
  Click("create");
  Pass(0.1);
  EXPECT_FALSE(CanPress("create"));
  Save("deposit-wait");
  Pass(8);
  EXPECT_TRUE(Text("address/info").ends_with("MIN: 20 USDC (ethereum)")) << Text("address/info");
}

TEST_F(WalletTest, AnAddressIsMadeWhileThePlayerIsElsewhere) {
  const auto choose = [&]() -> FrameViewBase& {
    auto& frame = Open("wallet/deposit");
    Pass(1);
    Click("network");
    Pass(0.5);
    ClickText("USDC (ethereum)");
    Pass(0.1);
    return frame;
  };
  auto& frame = choose();
  Click("create");
  frame.Close();
  Pass(0.1);
  choose();
  EXPECT_FALSE(CanPress("create"));
  Pass(8);
  EXPECT_TRUE(Has("address/text"));
}

TEST_F(WalletTest, AWithdrawalLeadsToTheHistory) {
  Show("withdraw");
  Enter("amount", "100");
  EXPECT_EQ(Text("receive"), "You’ll receive: 97.02 USDT");
  EXPECT_EQ(Text("commission"), "Commission: 2.98 USDT (1 + 2%)");
  Save("withdraw");
  Click("pay-out");
  EXPECT_FALSE(CanPress("pay-out"));
  Pass(3);
  Save("history");
  EXPECT_EQ(Text("rows/type") + " " + Text("rows/status") + " " + Text("rows/amount"), "withdraw pending -100");
  EXPECT_EQ(Text("usd"), "1 804.352");
  Pass(6);
  EXPECT_EQ(Text("rows/status"), "approved") << "while the history is open";
}

TEST_F(WalletTest, WithoutALinkedAccountNothingIsWithdrawn) {
  backend.TheWorld().account.User.EthAccount = Api::Text();
  backend.TheWorld().account.Payments.clear();
  Show("withdraw");
  Enter("amount", "100");
  Save("withdraw-failed");
  EXPECT_TRUE(Sees("Your profile has no wallet yet") && Sees("No wallet yet"));
  EXPECT_FALSE(CanPress("pay-out"));
  Show("history");
  Save("history-empty");
  EXPECT_TRUE(Sees("Nothing here yet") && !Has("pages"));
}

TEST_F(WalletTest, AChosenNetworkStaysWhereverItStands) {
  write("test.xml", "<canvas client='yes'><drop-down name='network'><WalletDropdown/></drop-down></canvas>");
  auto& choice = *engine.make("test.xml").getBelow<WalletDropdown>();
  using Wallets = std::vector<Api::UserCryptoWalletDto>;
  const Api::UserCryptoWalletDto a{.Network = "a", .SubNetwork = "1", .Currency = "x", .Deposit = true},
      b{.Network = "a", .SubNetwork = "2", .Currency = "x", .Deposit = true}, hidden{.Network = "0", .Currency = "x"};
  const auto show = [&](Wallets wallets) {
    choice.Show(wallets, &Api::UserCryptoWalletDto::Deposit);
    return choice.Chosen() ? choice.Chosen()->SubNetwork.value_or("") : "none";
  };
  EXPECT_EQ(show({hidden}), "none");
  EXPECT_EQ(show({b, hidden}), "2");
  EXPECT_EQ(show({a, b}), "2");
  EXPECT_EQ(show({a}), "1");
  EXPECT_EQ(show({b, a}), "1");
}

TEST_F(WalletTest, TheHistoryHasPagesAndLinks) {
  Show("history");
  EXPECT_EQ(Text("pages/text"), "1 ... 3");
  EXPECT_FALSE(Has("pages/left"));
  Click("rows/transaction");
  const auto& opened = eng::the<eng::ApplicationServices>().opened;
  ASSERT_EQ(opened.size(), 1u);
  EXPECT_NE(opened[0].find("/transactions/0x"), std::string::npos) << opened[0];
  const std::string newest = Text("rows/id");
  for (int page = 2; page <= 3; ++page) {
    Click("pages/right");
    Pass(2);
  }
  EXPECT_EQ(Text("pages/text"), "3 ... 3");
  EXPECT_FALSE(Has("pages/right"));
  EXPECT_NE(Text("rows/id"), newest);
  Click("filter");
  Pass(0.5);
  ClickText("game");
  Pass(2);
  EXPECT_EQ(Text("rows/id"), newest);  // on the first page again
  EXPECT_FALSE(Sees("withdraw"));
}

TEST_F(WalletTest, APageThatCantBeReadIsNotTakenForTheOneBefore) {
  Show("history");
  Save("history-pages");
  EXPECT_TRUE(Has("rows/id"));
  backend.lost = "UserPostWalletHistory";
  Click("pages/right");
  EXPECT_TRUE(Has("rows/id")) << "it may still come";
  Pass(1);
  Save("history-failed");
  EXPECT_TRUE(Sees("Network problems"));
  EXPECT_FALSE(Has("rows/id"));
  backend.lost.clear();
  Pass(5);
  EXPECT_TRUE(Has("rows/id"));
  EXPECT_EQ(Text("pages/text"), "2 ... 3");
}
TEST_F(WalletTest, AHistoryThatHasGrownShorterShowsItsLastPage) {
  Show("history");
  Click("pages/right");
  Pass(2);
  EXPECT_EQ(Text("pages/text"), "2 ... 3");
  backend.TheWorld().account.Payments.resize(3);
  Click("pages/right");
  Pass(3);
  EXPECT_FALSE(Has("pages"));
  EXPECT_TRUE(Has("rows/id"));
}

TEST(WalletTermsTest, FeeAndCommissionAreTakenFromAnAmount) {
  const auto exact = [](const char* text) { return *eng::Decimal::parse(text); };
  const Api::WalletOperationData terms{.Commission = 0.1f, .Fee = 1, .ConvertRatio = 2.0f};
  EXPECT_EQ(Converted(terms, 11), 18);
  EXPECT_EQ(NeededToGet(terms, 18), 11);
  EXPECT_EQ(Converted(terms, 1), 0);
  EXPECT_EQ(Converted(terms, 0), 0);
  EXPECT_EQ(NeededToGet(terms, 0), 0);
  EXPECT_EQ(NeededToGet({.Fee = 1}, 18), 0);
  EXPECT_EQ(ConvertRate({.Commission = 0.05f, .ConvertRatio = 0.95f}), exact("0.9025"));
  EXPECT_EQ(PaidOut({.Commission = 0.02f, .Fee = 1}, 100), exact("97.02"));
  EXPECT_EQ(PaidOut({.Commission = 0.02f, .Fee = 1}, exact("0.5")), 0);
}
}  // namespace
}  // namespace Quarnel::Menu
