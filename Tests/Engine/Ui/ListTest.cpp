/*
 * Checks lists, tabs, translated labels and painting on small screens written as XML. Lists are
 * filled through show<NumberCard>() from numbers(), where a value equals its index, so a card's
 * text tells which item it stands for. Cards exist just for items near the visible part, so tests
 * scroll and let frames pass before they touch a distant one. Most lists have cards 50 high with a
 * gap of 10, which makes 60 for a row in the sums below.
 */
#include "Engine/Draw/Terms.h"
#include "Tests/Engine/Ui/UiFixture.h"

using namespace eng;

class NumberCard : public Component {
  DESCRIBED(NumberCard)
  Part<Label> label{this, "label"};
  // Counts the calls of show(), so that a test can tell an item left alone from one filled again
  // with the same value.
  int shown = 0;
  void show(int number) {
    ++shown;
    label->text = std::to_string(number);
  }
};
CLASS(NumberCard, Component) {}

// Counts from 0 to count - 1, and gives an empty list for 0.
static std::vector<int> numbers(int count) {
  std::vector<int> all;
  for (int i = 0; i < count; ++i)
    all.push_back(i);
  return all;
}

TEST_F(UiTest, AListMakesOnlyTheItemsThatAreSeen) {
  show(R"(<define name='card' use='button' text='-' width='100' height='50'><NumberCard/></define>
          <list name='x' item='card' columns='2' gap='10' width='300' height='200'/>)");
  auto& list = get<ItemList>("x");
  int clicked = -1;
  Subscriptions all;
  all.on(list.click, [&](int index) { clicked = index; });
  list.show<NumberCard>(numbers(1001));
  // 1001 items in two columns make 501 rows of 60, less the gap that the last row doesn't need.
  EXPECT_EQ(list.length(), 501 * 60 - 10);
  // at() gives null for an item that has no card at the moment, which reads as "none" here.
  const auto textAt = [&](std::size_t i) { return list.at(i) ? list.at(i)->get<Button>()->label->text() : "none"; };
  const auto cards = canvas->find("x/items")->children().size();
  EXPECT_LT(cards, 20u);
  EXPECT_EQ(textAt(3), "3");
  EXPECT_EQ(textAt(900), "none");

  list.reveal(900);
  // Scrolling to the item takes time, and these frames let it finish.
  step(60);
  list.selected = 900;
  EXPECT_EQ(textAt(900), "900");
  EXPECT_TRUE(list.at(900)->get<Button>()->selected());
  EXPECT_FALSE(list.at(901)->get<Button>()->selected());
  // The number of cards is the same as at the top: it depends on the room, not on the place or the
  // length of the list.
  EXPECT_EQ(canvas->find("x/items")->children().size(), cards);
  click(*list.at(899)->get<Button>());
  EXPECT_EQ(clicked, 899);

  list.show<NumberCard>(numbers(3));
  // The old offset would lie far beyond three items, so the list goes back to its start.
  EXPECT_EQ(list.offset(), 0);
  EXPECT_EQ(textAt(2), "2");
  EXPECT_EQ(textAt(3), "none");
  const int before = list.at(0)->get<NumberCard>()->shown;
  step(10);
  // Frames alone must not fill a card again while its value is unchanged.
  EXPECT_EQ(list.at(0)->get<NumberCard>()->shown, before);
  list.show<NumberCard>(numbers(0));
  EXPECT_EQ(list.at(0), nullptr);
}

TEST_F(UiTest, AListAsksForRoomForItsItemsUpToALimit) {
  show(R"(<define name='card' width='100' height='50'><NumberCard/><text name='label'/></define>
          <column name='all' width='300' align='stretch'><list name='x' item='card' gap='10' stretches='yes' highest='200'/></column>)");
  auto& list = get<ItemList>("all/x");
  // Two cards with one gap need 50+10+50 = 110. A hundred would need far more and stop at the
  // limit of 200.
  const std::pair<int, float> heights[] = {{2, 110}, {100, 200}, {1, 50}, {0, 0}};
  for (const auto& [count, height] : heights) {
    list.show<NumberCard>(numbers(count));
    EXPECT_EQ(list.layout().size(), Vec2(300, height)) << count;
  }
}

TEST_F(UiTest, TheKeyboardScrollsAList) {
  show(R"(<define name='card' use='button' text='-' width='100' height='50'><NumberCard/></define>
          <list name='x' item='card' gap='10' width='300' height='200'/>)");
  auto& list = get<ItemList>("x");
  list.show<NumberCard>(numbers(100));
  int clicked = -1;
  Subscriptions all;
  all.on(list.click, [&](int index) { clicked = index; });
  key(Key::Tab);
  for (int i = 0; i < 30; ++i) {
    key(Key::DownArrow);
    // Lets the list follow the focus, so that the next item has a card before the next key.
    step(30);
  }
  key(Key::Return);
  // Tab marks item 0, and thirty steps down lead to item 30.
  EXPECT_EQ(clicked, 30);
}

TEST_F(UiTest, TabsShowOnePage) {
  show(R"(<tabs name='tabs' pages='pages' top='0' left='0' width='400'><tab text='A'/><tab text='B'/></tabs>
          <object name='pages' fill='0 64 0 0'><text name='a' text='A'/><text name='b' text='B'/></object>)");
  EXPECT_TRUE(canvas->find("pages/a")->active());
  EXPECT_FALSE(canvas->find("pages/b")->active());
  // The two tabs share 400, so x 300 falls into the second. The height of 1048 is 32 below the
  // upper edge, and the pages begin at 64.
  click({300, 1048});
  EXPECT_EQ(get<Tabs>("tabs").chosen(), 1);
  EXPECT_FALSE(canvas->find("pages/a")->active());
  EXPECT_TRUE(canvas->find("pages/b")->active());
}

TEST_F(UiTest, TermsFollowTheLanguage) {
  show("<text name='x' term='hello'/><text name='y' text='hello'/>");
  auto &label = get<Label>("x"), &withText = get<Label>("y");
  EXPECT_EQ(label.text(), "hello");
  std::string language = "Hello, {name}";
  // Reads language by reference on each call, so the test can change the translation under the
  // same term.
  the<Terms>().find = [&](const std::string& term) { return term == "hello" ? language : ""; };
  // Nothing watches the function or the string behind it, so labels look up their terms again only
  // after this call.
  the<Terms>().changed();
  label.setValue("name", "Eve");
  EXPECT_EQ(label.text(), "Hello, Eve");
  // Text written in the XML is looked up like a term. No value was set on this label, so its
  // {name} stays as it is.
  EXPECT_EQ(withText.text(), "Hello, {name}");
  withText.text = "hello";
  EXPECT_EQ(withText.text(), "hello") << "assigned texts, such as names, stay as they are";
  language = "{name}!";
  the<Terms>().changed();
  EXPECT_EQ(label.text(), "Eve!");
  EXPECT_EQ(withText.text(), "hello");
}

TEST_F(UiTest, NothingIsPaintedUnlessSomethingChanged) {
  show("<text name='x' text='a'/><button text='b' top='0'/>");
  // Never reports a change of its own, so it is painted only when something else on the screen has
  // changed. That makes its counter a measure of repainting.
  struct Watch : Layer {
    bool changed() override { return false; }
    void paint(const Painter&) override { ++times; }
    int times = 0;
  } watch;
  the<Screen>().add(watch, 1);
  const auto painted = [&] {
    const int before = watch.times;
    step();
    the<Screen>().list();
    return watch.times > before;
  };
  // Uses up the painting that the new screen itself causes, so the next check begins at rest.
  painted();
  EXPECT_FALSE(painted());
  get<Label>("x").text = "a";
  // Assigning the text that is already there counts as no change.
  EXPECT_FALSE(painted());
  get<Label>("x").text = "b";
  EXPECT_TRUE(painted());
  canvas->find("x")->setActive(false);
  EXPECT_TRUE(painted());
  EXPECT_FALSE(painted());
  // The screen must let go of the layer before it goes out of scope with this test.
  the<Screen>().remove(watch);
}

TEST_F(UiTest, KeysLeadThroughALongListInItsOrder) {
  show(R"(<define name='card' use='button' text='-' width='100' height='50'><NumberCard/></define>
          <list name='x' item='card' gap='10' width='300' height='200'/><button name='after' text='After' bottom='0'/>)");
  get<ItemList>("x").show<NumberCard>(numbers(20));
  step();
  std::string marked;
  // Twenty items and the button after the list. Most items are out of sight at first, so each Tab
  // must also bring the next card into being.
  for (int i = 0; i < 21; ++i) {
    key(Key::Tab);
    const Selectable* now = the<Focus>().focused();
    marked += (now ? now->get<Button>()->label->text() : "none") + " ";
  }
  EXPECT_EQ(marked, "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 After ");
}

TEST_F(UiTest, AListWithNewValuesKeepsTheFocusAtItsPlace) {
  show(R"(<define name='card' use='button' text='-' width='100' height='50'><NumberCard/></define>
          <list name='x' item='card' gap='10' width='300' height='200'/>)");
  auto& list = get<ItemList>("x");
  const auto marked = [&] {
    step();
    const Selectable* now = the<Focus>().focused();
    return now ? now->get<Button>()->label->text() : "none";
  };
  list.show<NumberCard>(numbers(2));
  key(Key::Tab);
  key(Key::Tab);
  EXPECT_EQ(marked(), "1");
  list.show<NumberCard>(std::vector{5, 6, 7, 8});  // as when the one that was chosen is marked, or another is bought
  // The focus stays at index 1, not at a value, and index 1 now holds 6.
  EXPECT_EQ(marked(), "6");
  list.show<NumberCard>(numbers(1));
  // With one item left there is no index 1, and the focus is dropped rather than moved.
  EXPECT_EQ(marked(), "none");
}

TEST_F(UiTest, AListOpensWithItsSelectedItemInSight) {
  show(R"(<define name='card' use='button' text='-' width='100' height='50'><NumberCard/></define>
          <object name='page' active='no' fill='0'><list name='x' item='card' gap='10' width='300' height='200'/></object>)");
  auto& list = get<ItemList>("page/x");
  const auto select = [&](int number) {
    // The condition picks the selected item as the list is shown, and leaves -1 if no value meets
    // it.
    list.show<NumberCard>(numbers(100), [number](int value) { return value == number; });
    step();
  };
  select(50);
  EXPECT_EQ(list.selected(), 50);
  canvas->find("page")->setActive(true);
  step();
  const float at = list.offset();
  // Item 50 ends a stretch of 51 rows of 60. Less the visible height of 200, that is the offset
  // which brings it to the lower edge, 2860.
  EXPECT_EQ(at, 51 * 60 - 200);
  select(80);
  EXPECT_EQ(list.offset(), at) << "who looks at a list isn't moved";
  select(1000);
  EXPECT_EQ(list.selected(), -1);
}

TEST_F(UiTest, ALabelKeepsItsTextBesideATerm) {
  show("<text name='x' text='own'/><toast name='y' text='Saved'/>");
  auto& label = get<Label>("x");
  // Sets the text first and the term after it. The term wins over either text, so "own" and
  // "other" both read "<a>".
  const auto shown = [&](const std::string& text, const std::string& term) {
    label.text = text;
    label.term = term;
    return label.text();
  };
  the<Terms>().find = [](const std::string& term) { return "<" + term + ">"; };
  EXPECT_EQ(shown("own", "a"), "<a>");
  EXPECT_EQ(shown("other", "a"), "<a>");
  EXPECT_EQ(shown("other", ""), "other");
  EXPECT_EQ(shown("", "a"), "<a>");

  auto& icon = get<Image>("y/icon");
  const float narrow = Layout::of(*canvas->find("y")).size().x;
  icon.picture = "friends";
  // The picture makes room for the icon at once, without a step().
  EXPECT_EQ(Layout::of(*canvas->find("y")).size().x, narrow + 48);
  icon.picture = "";
  EXPECT_EQ(Layout::of(*canvas->find("y")).size().x, narrow);
}
