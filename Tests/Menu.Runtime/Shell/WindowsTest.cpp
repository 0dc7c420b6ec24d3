/*
 * Drives modal windows the way a player would, with clicks, keys and passing time, and checks when
 * they open, what they answer and when they take input at all. The fixture writes small templates,
 * opens a page as owner and resets the shared state. Purchase stands in for a window that sends a
 * request: it waits on the file-wide reply, so each test decides when the backend answers and
 * whether it fails. Questions made by Ask run on the same manager and give their answer through a
 * task.
 */
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
// A purchase takes its task from this at the moment of the click. Once it has failed or been set,
// it must be replaced before another purchase can be made to wait.
static eng::Completion<void> reply;  // of the backend, to the purchase below
static int requests;

class Purchase : public ModalWindow {
  DESCRIBED(Purchase)
 public:
  void Setup(const std::string& tank, int price) {
    _tank = tank;
    _buy->SetPrice(price);
  }

 private:
  // Runs after Setup has received the arguments that Open was given beyond the template, which the
  // expectation guards.
  void display() override {
    EXPECT_NE(_tank, "") << "shown before it had its data";
    _question->text = "Buy " + _tank + "?";
  }
  // Counts before it waits, so a click that gets through shows in requests even while the reply is
  // still open.
  void Buy() {
    ++requests;
    run(Do(_buy, reply.task()));
  }
  std::string _tank;
  eng::Part<eng::Label> _question{this, "question"};
  eng::Part<BuyButton> _buy{this, "buy"};
};
// Makes Buy known under the name that click="Buy" in the templates refers to.
CLASS(Purchase, ModalWindow) { c.operation<&Self::Buy>("Buy"); }

namespace {
class WindowsTest : public ScreenTest {
 protected:
  WindowsTest() {
    write("menu/first.xml", "<screen client='yes'><TabbedFrameViewBase/><button name='below' text='Below'/></screen>");
    write("menu/purchase.xml", R"(<dialog client="yes" close="Close"><Purchase/>
      <text name="question"/><buy-button name="buy" text="Mint" click="Buy"/></dialog>)");
    page = &Open("first");
    reply = eng::Completion<void>();
    requests = 0;
  }
  ModalWindow& OpenPurchase() {
    auto& window =
        ModalWindowManager::Instance().Open<Purchase>(*page, "menu/purchase.xml", std::string("Hornbeam"), 12500);
    // A window that has just opened ignores clicks and keys, so tests that act on it need this
    // second first.
    Pass(1);
    return window;
  }
  eng::Ref<FrameViewBase> page;
};

TEST_F(WindowsTest, AQuestionIsAnsweredByAButton) {
  const eng::Task<std::string> answer = Ask("Leave?", {"Yes", "Cancel"});
  Pass(1);
  EXPECT_TRUE(Sees("Leave?"));
  // Cancel stands to the left although it is listed last.
  EXPECT_LT(The<eng::Layout>("Cancel").corners()[0].x, The<eng::Layout>("Yes").corners()[0].x);
  Click("Yes");
  ASSERT_FALSE(answer.running());
  EXPECT_EQ(*answer.state()->value, "Yes");
  Pass(1);
  EXPECT_FALSE(Sees("Leave?"));
}
TEST_F(WindowsTest, AQuestionGoesWithTheTaskThatWaitsForIt) {
  const eng::Task<std::string> answer = Ask("Retry?", {"Yes"});
  Pass(1);
  answer.cancel();
  Pass(1);
  EXPECT_FALSE(Sees("Retry?"));
}
TEST_F(WindowsTest, AWindowClosesWithItsOwnerAndBySignOutAndSceneChange) {
  struct Case {
    const char* what;
    std::function<void()> end;
  };
  const Case cases[] = {{"another screen", [&] { Open("purchase-free"); }},
                        {"a change of the scene", [] { ModalWindowManager::Instance().CloseAll(); }},
                        {"a sign-out", [] { Client::Game::Get<Client::AuthorizationSystem>()->Logout(); }}};
  write("menu/purchase-free.xml", "<screen client='yes'><TabbedFrameViewBase/></screen>");
  for (const Case& way : cases) {
    // The first way leaves another screen open, so each round needs its owner opened anew.
    page = &Open("first");
    const eng::Task<std::string> answer = OpenPurchase().WaitCloseAsync();
    EXPECT_TRUE(Sees("Buy Hornbeam?")) << way.what;
    way.end();
    Pass(1);
    EXPECT_FALSE(Sees("Buy Hornbeam?")) << way.what;
    ASSERT_FALSE(answer.running()) << way.what;
    EXPECT_EQ(*answer.state()->value, "") << way.what;
  }
}
TEST_F(WindowsTest, ARequestLocksItsWindowAndClosesItOnSuccess) {
  OpenPurchase();
  EXPECT_EQ(Text("price"), "12 500");
  // The second click and the one on close meet a locked window: one request is sent and the window
  // stays.
  Click("buy");
  Click("buy");
  Click("close");
  EXPECT_EQ(requests, 1);
  reply.fail(std::make_exception_ptr(eng::HttpError("cut off")));
  Pass(0.5);
  EXPECT_TRUE(Sees("Network problems"));
  // Without a new completion the next click would meet the old failure at once.
  reply = eng::Completion<void>();
  Click("buy");
  EXPECT_EQ(requests, 2);
  reply.set();
  Pass(1);
  EXPECT_FALSE(Has("buy"));
}
TEST_F(WindowsTest, AWindowWithoutACrossHasOneWhileItCanOnlyBeLeft) {
  write("menu/purchase.xml", R"(<dialog client="yes"><Purchase/>
    <text name="question"/><buy-button name="buy" text="Mint" click="Buy"/></dialog>)");
  OpenPurchase();
  Click("buy");
  // The cross comes after about five seconds of waiting: it is absent at 4.8 and can be clicked at
  // 5.2.
  Pass(4.8);
  EXPECT_FALSE(Has("way-out"));
  Pass(0.4);
  Save("way-out");
  reply.fail(std::make_exception_ptr(eng::HttpError("cut off")));
  Pass(0.5);
  EXPECT_FALSE(Has("way-out")) << "the window has its own answers again";
  reply = eng::Completion<void>();
  Click("buy");
  Pass(5.2);
  Click("way-out");
  Pass(1);
  EXPECT_FALSE(Has("buy"));
}
TEST_F(WindowsTest, EscapeAnswersOnlyWhereItCantBeMistaken) {
  struct Case {
    std::vector<std::string> answers;
    std::optional<std::string> given;
  };
  // Escape gives Cancel where that is offered and a sole answer where there is no other. Between
  // Quit and Retry it would have to guess, so the question stays open and nothing is given.
  const Case cases[] = {{{"Yes", "Cancel"}, "Cancel"}, {{"Quit", "Retry"}, {}}, {{"OK"}, "OK"}};
  for (const Case& c : cases) {
    const eng::Task<std::string> answer = Ask("Well?", c.answers);
    Press(eng::Key::Escape);  // while it opens, it may have been meant for something else
    EXPECT_TRUE(answer.running()) << c.answers[0];
    Pass(1);
    Press(eng::Key::Escape);
    EXPECT_EQ(answer.running() ? std::optional<std::string>() : answer.state()->value, c.given) << c.answers[0];
    // Removes the question that Escape left open, so that the next round starts without it.
    answer.cancel();
    Pass(1);
  }
  OpenPurchase();
  Click("buy");
  Press(eng::Key::Escape);
  Pass(1);
  EXPECT_TRUE(Has("buy"));  // locked
  // The failure unlocks the window, after which Escape closes it.
  reply.fail(std::make_exception_ptr(eng::HttpError("cut off")));
  Press(eng::Key::Escape);
  Pass(1);
  EXPECT_FALSE(Has("buy"));
}
TEST_F(WindowsTest, AWindowTakesNoClickThatWasMeantForThePage) {
  OpenPurchase();
  const eng::Layout& buy = The<eng::Layout>("buy");
  // Worked out while the window is open, since the button goes with it. The second window has the
  // same template and so its button lies at the same spot.
  const eng::Vec2 at = buy.toScreen(buy.rect().centre());
  Click("close");
  Pass(1);
  ModalWindowManager::Instance().Open<Purchase>(*page, "menu/purchase.xml", std::string("Hornbeam"), 12500);
  // Seven clicks within 0.07 seconds of opening are dropped; after some 0.6 seconds more the same
  // spot buys.
  for (int i = 0; i < 7; ++i) {
    ClickAt(at);
    Pass(0.01);
  }
  EXPECT_EQ(requests, 0);
  Pass(0.6);
  ClickAt(at);
  EXPECT_EQ(requests, 1);
}
TEST_F(WindowsTest, TwoWindowsDarkenThePageOnce) {
  // Reads the lowest eight bits of a pixel near the corner, where the page shows beside the
  // windows.
  const auto seen = [] { return eng::the<eng::Screen>().picture()->row(8)[8] & 0xff; };
  OpenPurchase();
  const int dark = seen();
  const eng::Task<std::string> answer = Ask("Really?", {"Yes", "Cancel"});
  // Time passes after each check, so the first one sees the moment of opening. Escape comes at 0.6
  // seconds and the remaining rounds watch the question close, with the shade never off by more
  // than 1.
  for (int i = 0; i < 12; ++i, Pass(0.1)) {
    EXPECT_NEAR(seen(), dark, 1) << i;
    if (i == 6)
      Press(eng::Key::Escape);
  }
  EXPECT_FALSE(answer.running());
}
TEST_F(WindowsTest, ASecondReturnDoesNotAnswerTheWindowBelow) {
  OpenPurchase();
  const eng::Task<std::string> answer = Ask("Really?", {"Yes", "Cancel"});
  Pass(1);
  Press(eng::Key::Return);
  // The first Return has answered the question, and this one comes before the purchase below may
  // take keys. A second later the same key buys.
  Press(eng::Key::Return);
  EXPECT_FALSE(answer.running());
  EXPECT_EQ(requests, 0);
  Pass(1);
  Press(eng::Key::Return);
  EXPECT_EQ(requests, 1);
}
TEST_F(WindowsTest, ReturnAndEscapeGiveTheOnlyAnswer) {
  write("menu/only.xml", R"(<dialog client="yes"><ModalWindow/><answer name="read" text="Read"/></dialog>)");
  for (const eng::Key key : {eng::Key::Return, eng::Key::Escape}) {
    const auto answer = ModalWindowManager::Instance().Open<ModalWindow>(*page, "menu/only.xml").WaitCloseAsync();
    Pass(1);
    Press(key);
    ASSERT_FALSE(answer.running()) << eng::nameOf(key);
    EXPECT_EQ(*answer.state()->value, "read");
    Pass(1);
  }
}
TEST_F(WindowsTest, AWindowThatComesByItselfTakesReturnOnceThePlayerHasTurnedToIt) {
  struct Case {
    const char* how;
    std::function<void()> turn;
  };
  const auto point = [this](const char* at) {
    const eng::Layout& there = The<eng::Layout>(at);
    Put({.kind = eng::InputEvent::PointerMove, .at = there.toScreen(there.rect().centre())});
  };
  const Case cases[] = {{"pointer", [&] { point("message"); }},
                        {"Tab", [&] { Press(eng::Key::Tab); }},
                        {"an arrow", [&] { Press(eng::Key::DownArrow); }}};
  for (const Case& c : cases) {
    // Unlike a question the player has asked for, this one ignores Return even after a second,
    // until one of the turns below has happened.
    const auto answer = Ask({.Message = "Stake 100 ZELT?", .Answers = {"Yes", "Cancel"}, .ComesByItself = true});
    Pass(1);
    Put({.kind = eng::InputEvent::PointerMove, .at = {8, 8}});  // beside it
    Press(eng::Key::Return);
    EXPECT_TRUE(answer.running()) << c.how;
    c.turn();
    Press(eng::Key::Return);
    ASSERT_FALSE(answer.running()) << c.how;
    EXPECT_EQ(*answer.state()->value, "Yes");
    Pass(1);
  }
}
TEST_F(WindowsTest, KeysStayInTheWindowAndBeginAtItsAmberButton) {
  The<eng::Button>("below").focus();
  struct Case {
    std::vector<eng::Key> keys;
    const char* answer;
  };
  // The first Tab lands on Yes, where Return alone would have gone too, and the second moves on to
  // Cancel.
  const Case cases[] = {{{eng::Key::Return}, "Yes"},
                        {{eng::Key::Tab, eng::Key::Return}, "Yes"},
                        {{eng::Key::Tab, eng::Key::Tab, eng::Key::Return}, "Cancel"}};
  for (const Case& c : cases) {
    const eng::Task<std::string> answer = Ask("Buy?", {"Yes", "Cancel"});
    Press(eng::Key::Return);  // was meant for the page
    EXPECT_TRUE(answer.running());
    Pass(1);
    for (const eng::Key key : c.keys)
      Press(key);
    ASSERT_FALSE(answer.running());
    EXPECT_EQ(*answer.state()->value, c.answer);
    Pass(1);
  }
  Pass(1);
  // The focus set before the first question comes back to the page after the last one.
  EXPECT_TRUE(The<eng::Button>("below").hasFocus());
}
}  // namespace
}  // namespace Quarnel::Menu
