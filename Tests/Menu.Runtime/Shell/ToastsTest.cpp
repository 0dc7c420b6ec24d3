#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/ContextMenuManager.h"
#include "Menu.Runtime/Shell/Windows/ModalLoader.h"
#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class ToastsTest : public ScreenTest {
 protected:
  ToastsTest() {
    write("menu/corners.xml", R"(<screen client="yes"><FrameViewBase/>
      <button name="top" text="Top" top="0" right="0"/><button name="bottom" text="Bottom" bottom="0" left="0"/></screen>)");
    Open("corners");
  }
  eng::Rect RectOf(const eng::Layout& layout) {
    const auto corners = layout.corners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
  }
  eng::Rect RectOf(const std::string& path) { return RectOf(The<eng::Layout>(path)); }
};

TEST_F(ToastsTest, OneAfterTheOther) {
  for (const char* text : {"a", "b", "a", "c"})  // one that waits already is not repeated
    PopupManager::Instance().Show({.Message = text});
  Pass(2.4);
  EXPECT_TRUE(Sees("a"));
  EXPECT_FALSE(Sees("b"));
  Pass(0.2);
  EXPECT_TRUE(Sees("b"));
  Pass(0.6);
  EXPECT_FALSE(Sees("a"));
  Pass(2);
  EXPECT_TRUE(Sees("c"));
  Pass(3);
  EXPECT_FALSE(Sees("c"));
}
TEST_F(ToastsTest, WhatIsOverIsNotTold) {
  auto& toasts = PopupManager::Instance();
  toasts.Show({.Message = "one in sight"});
  toasts.Show({.Message = "Anna invites you", .About = "anna"});
  toasts.Show({.Message = "Ben invites you", .About = "ben"});
  toasts.Show({.Message = "Anna has thought better of it", .About = "anna"});
  Pass(3.2);
  EXPECT_TRUE(Sees("Ben invites you"));
  Pass(2.5);
  EXPECT_TRUE(Sees("Anna has thought better of it"));
  toasts.Show({.Message = "A match of yours"});
  Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  Pass(3);
  EXPECT_FALSE(Sees("A match of yours"));
}
TEST_F(ToastsTest, BesideAWidgetItStandsAtOnceAndOnTheScreen) {
  const eng::Vec2 screen = engine.first<eng::Canvas>()->size();
  PopupManager::Instance().Show({.Message = "waits in the queue"});
  for (const char* button : {"top", "bottom"}) {
    PopupManager::Instance().Show(
        {.Message = "A long text that is much wider than its button", .At = &The<eng::Button>(button)});
    Pass(1);
    const eng::Rect hint = RectOf("label"), at = RectOf(button);
    const bool above = std::string_view(button) == "bottom";
    EXPECT_GT(above ? hint.y : at.y, above ? at.top() : hint.top()) << button;
    EXPECT_GT(hint.x, 0) << button;
    EXPECT_LT(hint.right(), screen.x) << button;
    Pass(3);
  }
}
TEST_F(ToastsTest, EachButtonHasOneThatStaysWithItAndGoesWithIt) {
  const auto tell = [&](const char* button, const char* text) {
    PopupManager::Instance().Show({.Message = text, .At = &The<eng::Button>(button), .Duration = 3});
    Pass(0.4);
  };
  tell("top", "first");
  The<eng::Layout>("top").setY(-300);
  Pass(0.1);
  EXPECT_NEAR(RectOf("down").y, RectOf("top").top(), 32) << "it stays at its button";
  tell("bottom", "second");
  tell("top", "third");
  EXPECT_FALSE(Sees("first"));
  EXPECT_TRUE(Sees("second"));
  FrameOpener::Current().GoBack();
  Pass(0.1);
  EXPECT_FALSE(Sees("second"));
  EXPECT_FALSE(Sees("third"));
}
TEST_F(ToastsTest, TabsThatComeWhileOneStandsStayInSight) {
  write("menu/tabbed.xml", "<screen client='yes'><FrameViewBase/><tabs name='tabs' width='600' top='128'/></screen>");
  PopupManager::Instance().Show({.Message = "Anna has come"});
  Pass(1);
  const float before = RectOf("label").y;
  Open("tabbed");
  EXPECT_LT(RectOf("label").top(), RectOf("tabs").y);
  FrameOpener::Current().GoBack();
  Pass(0.3);
  EXPECT_LT(RectOf("label").top(), before) << "it doesn't jump back";
}
TEST_F(ToastsTest, ALongOneGetsMoreLines) {
  std::string text;
  while (text.size() < 400)
    text += "word ";
  PopupManager::Instance().Show({.Message = text, .Moving = false});
  Pass(1);
  const eng::Rect label = RectOf("label");
  EXPECT_GT(label.height, 64);
  EXPECT_LE(label.width, 1520);
}

TEST_F(ToastsTest, NoticesWaitForEachOther) {
  auto& queue = NotificationQueueManager::Instance();
  std::string story;
  eng::Completion<void> first;
  const auto tells = [&](std::string what) {
    return [&story, what]() -> eng::Task<> {
      story += what;
      co_return;
    };
  };
  const eng::Task<> a = queue.AddLast([&] {
    story += "a";
    return first.task();
  });
  EXPECT_EQ(story, "a");
  const eng::Task<> failing = queue.AddLast([]() -> eng::Task<> { throw std::runtime_error("no window"); });
  queue.AddLast(tells("c")).forget();
  queue.AddFirst(tells("b")).forget();
  first.set();
  EXPECT_EQ(story, "abc");
  EXPECT_FALSE(a.state()->failure);
  EXPECT_TRUE(failing.state()->failure);
  failing.state()->seen = true;

  queue.Rest(true);
  queue.AddLast(tells("d")).forget();
  EXPECT_EQ(story, "abc");
  queue.Rest(false);
  EXPECT_EQ(story, "abcd");

  const eng::Task<std::string> question = Ask("Join the group?", {"Yes", "Cancel"});
  const eng::Task<int> result = queue.AddLast([]() -> eng::Task<int> { co_return 7; });
  Pass(1);
  EXPECT_TRUE(result.running()) << "no notice opens over a window";
  Press(eng::Key::Escape);
  Pass(0.1);
  ASSERT_FALSE(result.running());
  EXPECT_EQ(*result.state()->value, 7);
}
TEST_F(ToastsTest, NoticesEndWithTheSignOut) {
  auto& queue = NotificationQueueManager::Instance();
  queue.AddLast([] { return Ask("one", {"OK"}); }).forget();
  const eng::Task<std::string> second = queue.AddLast([] { return Ask("two", {"OK"}); });
  Pass(1);
  EXPECT_TRUE(Sees("one"));
  Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  Pass(1);
  EXPECT_FALSE(Sees("one"));
  EXPECT_FALSE(Sees("two"));
  EXPECT_FALSE(second.running());
  queue.AddLast([] { return Ask("three", {"OK"}); }).forget();
  Pass(1);
  EXPECT_TRUE(Sees("three"));
}

TEST_F(ToastsTest, AMenuOfActionsOpensWhereThereIsRoom) {
  int left = 0;
  auto& menu = ContextMenuManager::Instance();
  for (const char* button : {"top", "bottom"}) {
    menu.Show(The<eng::Button>(button), {{"Marlow", {}}, {"Leave group", [&] { ++left; }}});
    Pass(0.1);
    EXPECT_EQ(RectOf("frame").y > RectOf(button).y, std::string_view(button) == "bottom");
    ClickText("Leave group");
    EXPECT_FALSE(Sees("Leave group"));
  }
  EXPECT_EQ(left, 2);
  menu.Show(The<eng::Button>("top"), {{"Leave group", [&] { ++left; }}});
  menu.Show(The<eng::Button>("top"), {});  // nothing to show leaves it as it is
  Pass(0.1);
  EXPECT_TRUE(Sees("Leave group"));
  The<eng::Layout>("top").setY(-300);
  Pass(0.1);
  EXPECT_NEAR(RectOf("frame").top(), RectOf("top").y, 1) << "it stays at its button";
  Click("bottom");  // a press elsewhere
  EXPECT_FALSE(Sees("Leave group"));
  EXPECT_EQ(left, 2);
}

TEST_F(ToastsTest, TheLoaderCoversThePagesUntilItIsHidden) {
  auto& loader = ModalLoader::Instance();
  eng::Task<> shown = loader.ShowAsync();
  loader.SetMessage("Connecting", false);
  EXPECT_FALSE(loader.ShowAsync().running());
  Pass(0.9);
  EXPECT_TRUE(shown.running());
  Pass(0.2);
  EXPECT_FALSE(shown.running());
  EXPECT_TRUE(Sees("Connecting"));
  const auto& spinner = The<eng::Layout>("spinner");
  loader.Hide();
  Pass(1.1);
  EXPECT_FALSE(Sees("Connecting"));
  const float angle = spinner.angle();
  Pass(0.1);
  EXPECT_EQ(spinner.angle(), angle) << "nothing turns unseen";
  shown = loader.ShowAsync();
  loader.Hide();  // also ends the wait for it
  EXPECT_FALSE(shown.running());
  EXPECT_FALSE(shown.state()->failure);
}
}  // namespace
}  // namespace Quarnel::Menu
