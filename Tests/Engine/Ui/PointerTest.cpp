/*
 * Sends pointer events through an engine without a window and checks which widget answers and how:
 * clicks, drags, the wheel, sliders, toggles and lists. A test builds its screen from XML with
 * show, hangs listeners on a Subscriptions object and then acts at points of the screen, whose
 * middle is 960, 540 and whose y grows upwards, so 1040 lies near the top. Each press, drag or
 * release is followed by a frame of 0.02 s. Where a press must reach something that came after an
 * earlier press, the test first steps 25 frames, half a second.
 */
#include "Tests/Engine/Ui/UiFixture.h"

using namespace eng;

TEST_F(UiTest, OnlyWhatLiesOnTopIsClicked) {
  show(R"(<button name='a' text='A' left='0' top='0' width='200'/>
          <plate name='lid' left='0' top='0' width='40' height='64'/>)");
  int clicks = 0;
  Subscriptions all;
  all.on(get<Button>("a").click, [&] { ++clicks; });
  click({100, 1040});
  EXPECT_EQ(clicks, 1);
  click({20, 1040});  // the lid
  // Down on the button and up elsewhere is no click, nor is the reverse; both ends must meet on
  // it.
  press({100, 1040});
  release({400, 400});
  press({400, 400});
  release({100, 1040});
  EXPECT_EQ(clicks, 1);

  // An untouchable lid lets the pointer through to the button under it, while switching off the
  // canvas group or the button itself stops the click.
  Group::of(*canvas->find("lid")).touchable = false;
  click({20, 1040});
  EXPECT_EQ(clicks, 2);
  Group::of(*canvas).interactable = false;
  click({100, 1040});
  EXPECT_EQ(clicks, 2);
  Group::of(*canvas).interactable = true;
  get<Button>("a").interactable = false;
  click({100, 1040});
  EXPECT_EQ(clicks, 2);
}

TEST_F(UiTest, AButtonMayDestroyItselfAndOthersMayThrow) {
  show("<object name='window'><button name='a' text='A'/></object>");
  std::vector<int> heard;
  Subscriptions all;
  auto& button = get<Button>("window/a");
  // The first listener destroys the button in the middle of its own event, and the second must
  // still be told.
  all.on(button.click, [&] { canvas->find("window")->destroyAtOnce(); });
  all.on(button.click, [&] { heard.push_back(1); });
  click(button);
  EXPECT_EQ(heard, std::vector{1});
  // The same place once more, now empty, where nothing may be left of the old button.
  click({960, 540});

  show("<button name='a' text='A'/>");
  step(25);  // what has just come takes no press
  all.on(get<Button>("a").click, [] { throw std::runtime_error("a fault"); });
  click(get<Button>("a"));
  // The throwing listener stays connected, so two clicks make two lines in the log.
  click(get<Button>("a"));
  ASSERT_EQ(log.size(), 2u);
  EXPECT_NE(log[0].find("a fault"), std::string::npos);
}

struct Friend : Component {
  DESCRIBED(Friend)
  void show(const std::string&) {}
};
CLASS(Friend, Component) {}
TEST_F(UiTest, APressIsForWhatThePlayerHasAimedAt) {
  show(
      R"(<button name='ask' text='Ask' left='0' top='0'/><button name='take-back' text='Take back' left='0' top='0' active='no'/>
    <define name='friend' height='64'><Friend/><Button/></define><list name='friends' item='friend' stretches='yes' right='0' top='0' width='300' height='600'/>)");
  auto &ask = get<Button>("ask"), &takeBack = get<Button>("take-back");
  std::string story;
  Subscriptions all;
  all.on(ask.click, [&] {
    story += "ask ";
    ask.object().setActive(false);
    takeBack.object().setActive(true);
  });
  all.on(takeBack.click, [&] { story += "back "; });
  // This click hides ask and shows take-back in the same place, so the next one would fall on a
  // button the player has not yet seen.
  click(ask);
  click(ask);  // the second half of a double click
  EXPECT_EQ(story, "ask ");
  step(25);
  click(ask);
  EXPECT_EQ(story, "ask back ");

  std::vector<std::string> names{"anna", "ben", "cleo"};
  auto& friends = get<ItemList>("friends");
  friends.show<Friend>(names);
  all.on(friends.click, [&](int index) {
    story += names[static_cast<std::size_t>(index)] + " ";
    // The list is shown anew from inside its own click. Without ben, cleo moves up to index 1, the
    // place just clicked.
    names.erase(names.begin() + index);
    friends.show<Friend>(names);
  });
  step(25);
  // Kept as a point, because the row that is at index 1 changes with each sale of a name.
  const Vec2 second = friends.at(1)->get<Button>()->layout().toScreen({});
  click(second);
  click(second);  // the next one has come there
  step(25);
  click(second);
  EXPECT_EQ(story, "ask back ben cleo ");
}

TEST_F(UiTest, AnythingCanBeWatchedAndEventsGoOutwards) {
  show(
      "<object name='outer' width='400' height='400'><text name='link' text='a link' width='100' "
      "height='40'/></object>");
  std::string heard;
  Subscriptions all;
  all.on(HitArea::of(*canvas->find("outer")).down, [&](const PointerEvent&) { heard += "o"; });
  click(get<Label>("outer/link"));
  EXPECT_EQ(heard, "o");
  // Once the link listens itself, the press ends there: pointer 2 adds 'a' + 2 = 'c' and outer
  // adds no second "o".
  all.on(HitArea::of(*canvas->find("outer/link")).down, [&](const PointerEvent& e) { heard += 'a' + e.pointer; });
  step(25);
  put({.kind = InputEvent::PointerDown, .pointer = 2, .at = {960, 540}});
  put({.kind = InputEvent::PointerUp, .pointer = 2, .at = {960, 540}});
  EXPECT_EQ(heard, "oc");
}

TEST_F(UiTest, DraggingAButtonInAScrollViewScrolls) {
  show(R"(<scroll name='view' width='400' height='300'><column name='all' gap='10'>
            <button name='a' text='A'/><object height='900'/><button name='b' text='B'/></column></scroll>)");
  auto& view = get<ScrollView>("view");
  int clicks = 0;
  Subscriptions all;
  all.on(get<Button>("view/all/a").click, [&] { ++clicks; });
  // The content is 1048 high and the view 300, which leaves 748 to scroll.
  EXPECT_EQ(view.range(), 64 + 10 + 900 + 10 + 64 - 300);
  press({960, 660});
  // Five units are still a trembling finger, so nothing scrolls. The longer drags do, and they
  // take the click away from the button.
  drag({960, 665});
  EXPECT_EQ(view.offset(), 0);
  drag({960, 700});
  drag({960, 760});
  release({960, 760});
  EXPECT_GT(view.offset(), 60);
  EXPECT_EQ(clicks, 0);
  // Position 1 is the top, where a lies under 660 again; position 0 is the bottom, with b from 390
  // to 454.
  view.setPosition(1);
  step();
  click({960, 660});
  EXPECT_EQ(clicks, 1);

  put({.kind = InputEvent::Wheel, .at = {960, 540}, .wheel = {0, -20}});
  step(60);
  EXPECT_EQ(view.position(), 0);
  EXPECT_EQ(the<Canvases>().under({960, 420}).front(), &get<Layout>("view/all/b"));
  EXPECT_EQ(the<Canvases>().under({960, 800}).size(), 0u);  // cut off
}

TEST_F(UiTest, ASliderFollowsThePointer) {
  show("<slider name='x' width='240' minimum='1' maximum='11' value='3' whole='yes'/>");
  auto& slider = get<Slider>("x");
  std::vector<float> told;
  Subscriptions all;
  all.on(slider.changed, [&](float v) { told.push_back(v); });
  // The middle of the slider is halfway from 1 to 11, so 6. The drag ends far outside and is held
  // at 11.
  press({960, 540});
  drag({2000, 900});
  release({2000, 900});
  // Says nothing to listeners. Then 5.4 is rounded to the 5 already there, which is no change, and
  // 100 is cut to 11.
  slider.setQuietly(5);
  slider.value = 5.4f;
  slider.value = 100;
  EXPECT_EQ(told, (std::vector<float>{6, 11, 11}));
}

TEST_F(UiTest, AToggleTellsInsideTheAssignment) {
  show(R"(<object name='all'><ToggleGroup/><switch name='a'/><switch name='b'/></object>
          <object name='free'><ToggleGroup mayBeEmpty='yes'/><switch name='a'/></object>)");
  auto& a = get<Toggle>("all/a");
  auto& b = get<Toggle>("all/b");
  EXPECT_TRUE(a.on() != b.on());  // one of them is on from the beginning
  EXPECT_FALSE(get<Toggle>("free/a").on());
  // Fixes the start before anyone listens, whichever of the two the group had chosen.
  a.on = true;
  std::string told;
  Subscriptions all;
  all.on(a.changed, [&](bool on) { told += on ? "A" : "a"; });
  all.on(b.changed, [&](bool on) { told += on ? "B" : "b"; });
  b.on = true;
  b.on = true;
  EXPECT_EQ(told, "aB");
  b.press();  // one must stay on
  EXPECT_TRUE(b.on());
}

TEST_F(UiTest, AListGoesOnAfterAFlick) {
  show("<scroll name='view' width='400' height='300'><object width='400' height='5000'/></scroll>");
  auto& view = get<ScrollView>("view");
  press({960, 500});
  // Eight moves, 20 units a frame, so the pointer is still fast when it lets go.
  for (float y = 500; y <= 640; y += 20)
    drag({960, y});
  release({960, 640});
  const float let = view.offset();
  step(5);
  EXPECT_GT(view.offset(), let + 40);
  step(200);
  const float rested = view.offset();
  step(5);
  EXPECT_EQ(view.offset(), rested);
  press({960, 500});  // held still before it is let go
  drag({960, 540});
  // The pause uses up the speed: the list stays exactly the 40 units further to which it was
  // dragged.
  step(25);
  release({960, 540});
  step(5);
  EXPECT_EQ(view.offset(), rested + 40);
}
