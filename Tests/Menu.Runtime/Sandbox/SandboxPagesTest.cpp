#include "Api/StandIn/Backend.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Http/Http.h"
#include "Menu.Runtime/Sandbox/CheckCorsBehaviour.h"
#include "Menu.Runtime/Sandbox/PopupManagerSandbox.h"
#include "Menu.Runtime/Sandbox/SwapViewSandbox.h"
#include "Menu.Runtime/Sandbox/TestApiClientExample.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class SandboxPagesTest : public ScreenTest {
 protected:
  // Replaces the page on view. Time passes after the old one is destroyed, so that two pages with
  // the same object names don't stand side by side, and again after the new one is made, so that
  // it can set itself up.
  void Show(const std::string& page) {
    if (_page)
      _page->destroy();
    Pass(0.1);
    _page = &engine.make("gallery/" + page + ".xml");
    Pass(0.1);
  }
  bool Toast(const std::string& text) { return Has("toasts/label") && Text("toasts/label") == text; }
  eng::Ref<eng::SceneObject> _page;
};

TEST_F(SandboxPagesTest, ToastsTakeOnlyWhatIsOverriddenAndSettingsStay) {
  Show("toasts");
  Click("message");
  Type("!");
  Click("moving");  // off, without a meaning yet
  ClickText("Show");
  Pass(0.1);
  const float start = The<eng::Layout>("toasts/label").toScreen({}).y;
  Pass(1);
  Save("toasts");
  EXPECT_TRUE(Toast("Ysolde joined your group!"));
  // The toast still moves although "moving" was switched off, since its override isn't on.
  EXPECT_NE(The<eng::Layout>("toasts/label").toScreen({}).y, start);
  Pass(3);
  EXPECT_FALSE(Has("toasts/label"));

  Click("moving-override");
  Click("duration-override");
  The<eng::Slider>("duration").value = 3;
  Show("toasts");  // finds them again
  // The slider's 3 was set on the page that has since been destroyed, so "3.0 s" can only come
  // from what was stored.
  EXPECT_EQ(Text("seconds"), "3.0 s");
  Click("targets/left target");
  Pass(5);
  EXPECT_TRUE(Toast("left target"));
  Pass(3);
}
TEST_F(SandboxPagesTest, StoredSettingsThatCannotBeReadChangeNothing) {
  struct Case {
    const char *stored, *message;
  };
  // A null leaves the default standing beside a message that is taken over. A value of the wrong
  // type, the 7, discards the whole text, so "half" isn't shown either.
  for (const auto& [stored, message] : {Case{"", "Ysolde joined your group"},
                                        {"{\"message\":\"only this\",\"moving\":null}", "only this"},
                                        {"{\"message\":\"half\",\"moving\":7}", "Ysolde joined your group"},
                                        {"rubbish", "Ysolde joined your group"}}) {
    // The old page goes before the string is written, so nothing it stores can replace the string
    // under test. The exchange also empties _page, which keeps Show from destroying it a second
    // time.
    if (_page)
      std::exchange(_page, nullptr)->destroy();
    Pass(0.1);
    eng::the<eng::Preferences>().setString("popup_manager_sandbox", stored);
    Show("toasts");
    EXPECT_EQ(The<eng::TextField>("message").text(), message) << stored;
    EXPECT_TRUE(The<eng::Toggle>("moving").on());
  }
}

TEST_F(SandboxPagesTest, SwapsGoRoundTheirContents) {
  Show("swaps");
  auto& text = The<TextSwapView>("words");
  // The third swap comes back to "text 1", and the item view is likewise back at "one" after
  // three.
  for (const char* expected : {"text 1", "another text 2", "text 1"}) {
    _page->get<SwapViewSandbox>()->SwapText();
    _page->get<SwapViewSandbox>()->SwapSprite();
    _page->get<SwapViewSandbox>()->SwapItem();
    Pass(1);
    EXPECT_EQ(text.text(), expected);
  }
  EXPECT_TRUE(Has("thing/one"));
  EXPECT_FALSE(Has("thing/another"));
  Save("swaps");
}

TEST_F(SandboxPagesTest, TheBackendsRepliesAreShownAndTokensStayOutOfTheLog) {
  std::string log;
  engine.log.target = [&log](eng::LogLevel, const std::string& line) { log += line + "\n"; };
  Api::StandIn::FakeMatchHost matches;
  auto stand = std::make_unique<Api::StandIn::Backend>(Api::StandIn::Backend::Settings{.host = &matches});
  eng::the<eng::Preferences>().setString("server_api_url", stand->Address());
  auto& http = eng::the<eng::Http>();
  // Pumps HTTP and scene in turn until the condition holds. ASSERT_TRUE needs a function that
  // returns void, and on failure it leaves only this lambda, not the test.
  const auto wait = [&](auto done) {
    while (!done()) {
      ASSERT_TRUE(http.wait(20));
      http.update();
      Pass(0.02);
    }
  };
  Show("backend");
  wait([&] { return Text("state") != "Pending"; });
  EXPECT_EQ(Text("state"), "Success") << log;

  const auto replies = [&] { return !Text("response").empty(); };
  Click("sign-in");
  wait(replies);
  const std::string reply = Text("response");
  const auto json = eng::JsonValue::parse(reply);
  const std::string token = eng::JsonView(json)["refresh_token"].as<std::string>();
  EXPECT_NE(log.find("/game/auth/auth_over_device_id 200"), log.npos) << log;
  EXPECT_EQ(log.find(token), log.npos);
  Save("backend");

  The<eng::TextField>("token").text = token;
  // Emptied by hand, because "replies" merely looks for some text and would otherwise be content
  // with the previous answer.
  The<eng::Label>("response").text = "";
  Click("refresh");
  wait(replies);
  EXPECT_NE(Text("response").find("access_token"), std::string::npos);

  The<eng::DropDown>("log-level").chosen = 5;
  log.clear();
  // With the server gone the refresh can't be answered. The label has to turn coral, while the
  // log, cleared just before, must not mention the lost reply at the chosen level.
  stand.reset();
  The<eng::Label>("response").text = "";
  Click("refresh");
  wait(replies);
  EXPECT_EQ(The<eng::Label>("response").colour(), eng::Tint(eng::themed("coral")));
  EXPECT_EQ(log.find("refresh_token got no reply"), log.npos) << log;
  Pass(0.5);  // a button that has just moved takes no press
  ClickText("Check again");
  ClickText("Check again");
  wait([&] { return Text("state") == "Failed"; });
}
}  // namespace
}  // namespace Quarnel::Menu
