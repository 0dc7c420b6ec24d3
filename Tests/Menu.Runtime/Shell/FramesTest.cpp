#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
static std::string story;  // what the page of settings below was told

class StoryPage : public eng::Component, public IOptionsController {
  DESCRIBED(StoryPage)
 private:
  void Save() override { story += "saved "; }
  void Cancel() override { story += "cancelled "; }
};
CLASS(StoryPage, eng::Component) {}

namespace {
class FramesTest : public ScreenTest {
 protected:
  FramesTest() {
    for (const std::string name : {"first", "second"})
      write("menu/" + name + ".xml",
            "<screen client='yes'><TabbedFrameViewBase term='" + name + "'/><text text='The " + name +
                "'/><button name='on' text='On' bottom='0'><RouteLink to='second'/></button>" +
                "<button name='back' text='Back' left='0'><RouteLink to='back'/></button></screen>");
    write("menu/tabs.xml", R"(<screen client="yes"><SettingsView/>
      <tabs name="tabs" pages="content" top="0"><tab name="one" text="1"/><tab name="two" text="2"/></tabs>
      <object name="content" fill="0 80 0 0"><text text="Page 1"/><object><StoryPage/><text text="Page 2"/></object></object>
      <button name="save" text="Save" bottom="0" click="Save"/></screen>)");
  }
};

TEST_F(FramesTest, EachStepBackShowsTheScreenBefore) {
  Open("first");
  Click("on");
  Pass(1);
  EXPECT_TRUE(Sees("The second"));
  EXPECT_FALSE(Sees("The first"));
  Click("on");  // there already
  Pass(1);
  Click("back");
  Pass(1);
  EXPECT_TRUE(Sees("The first"));
  EXPECT_FALSE(Sees("The second"));
}
TEST_F(FramesTest, AScreenThatSlidesAwayWhenItIsLeftIsHiddenWhileItIsCovered) {
  write("menu/result.xml", "<screen client='yes'><FrameViewBase leavesToLeft='yes'/><text text='DEFEAT'/></screen>");
  Open("first");
  Open("result");
  Open("tabs");
  EXPECT_FALSE(Sees("DEFEAT"));
  FrameOpener::Current().GoBack();
  Pass(0.1);
  EXPECT_TRUE(Sees("DEFEAT"));
  FrameOpener::Current().GoBack();
  Pass(0.1);
  EXPECT_TRUE(Sees("DEFEAT")) << "on its way out";
  Pass(1);
  EXPECT_FALSE(Sees("DEFEAT"));
}
TEST_F(FramesTest, TheEscapeKeyStepsBackToo) {
  Open("first");
  Open("second");
  Press(eng::Key::Escape);
  Pass(1);
  EXPECT_TRUE(Sees("The first"));
  EXPECT_FALSE(Sees("The second"));
}
TEST_F(FramesTest, TheRestOfARouteChoosesATab) {
  Open("tabs/two");
  EXPECT_TRUE(Sees("Page 2"));
  Open("tabs/one");
  EXPECT_TRUE(Sees("Page 1"));
  Open("tabs/three");
  EXPECT_TRUE(Sees("Page 1"));
  EXPECT_EQ(errors.size(), 0u);
}
TEST_F(FramesTest, SettingsLastOnlyWhenTheyAreSaved) {
  struct Case {
    const char* what;
    std::function<void()> leave;
    const char* told;
  };
  const Case cases[] = {{"save", [&] { Click("save"); }, "saved "},
                        {"back", [&] { FrameOpener::Current().GoBack(); }, "cancelled "},
                        {"another screen, as by a link", [&] { Open("first"); }, "cancelled "}};
  for (const Case& way : cases) {
    story.clear();
    Open("first");
    Open("tabs");
    EXPECT_EQ(story, "");
    way.leave();
    Pass(1);
    EXPECT_EQ(story, way.told) << way.what;
    EXPECT_TRUE(Sees("The first")) << way.what;
  }
}
TEST_F(FramesTest, AFaultyScreenLeavesTheOldOne) {
  write("menu/faulty.xml", "<screen client='yes'><text text='no frame'/></screen>");
  Open("first");
  EXPECT_THROW(Open("faulty"), std::logic_error);
  EXPECT_THROW(Open("missing"), std::exception);
  Pass(0.1);
  EXPECT_TRUE(Sees("The first"));
}
}  // namespace
}  // namespace Quarnel::Menu
