/*
 * Builds layouts from XML or by setters and compares the resulting rectangles with numbers worked
 * out by hand. Most tests go through placeOf(), which measures from the lower left corner with y
 * upward, while the XML's top counts down from the upper edge. The canvas is 1920 by 1080 until a
 * test resizes the screen. Sizes are mostly read straight after a change, without a step(), as
 * layouts are brought up to date when they are asked.
 */
#include "Tests/Engine/Ui/UiFixture.h"

using eng::Layout, eng::Vec2, eng::Rect;

// Where an object lies, from the lower left corner of the canvas.
static Rect placeOf(const Layout& layout) {
  // Corner 0 is the lower left one and corner 2 the upper right one, so their difference is the
  // size.
  const auto corners = layout.corners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

TEST_F(UiTest, EdgesAndSizesPlaceAnObject) {
  // fill gives left, top, right and bottom: '40 96 20 8' leaves 1920-40-20 = 1860 by 1080-96-8 =
  // 976, at y 8. A single edge beside fill replaces that edge. With top 128 and height 64, y is
  // 1080-128-64 = 888. Without edges an object is centred, (1920-200)/2 = 860, and position then
  // moves it, upward for positive y.
  const struct {
    std::string attributes;
    Rect place;
  } cases[] = {
      {"fill='0'", {0, 0, 1920, 1080}},
      {"fill='40 96 20 8'", {40, 8, 1860, 976}},
      {"fill='10' left='50'", {50, 10, 1860, 1060}},
      {"left='40' top='128' width='392' height='64'", {40, 888, 392, 64}},
      {"right='40' bottom='10' width='100' height='50'", {1780, 10, 100, 50}},
      {"width='200' height='100'", {860, 490, 200, 100}},
      {"width='200' height='100' position='10 -20'", {870, 470, 200, 100}},
      {"left='5' right='5' height='100' pivot='0 1'", {5, 490, 1910, 100}},
      {"", {0, 0, 1920, 1080}},
  };
  for (auto& c : cases) {
    show("<object name='x' " + c.attributes + "/>");
    EXPECT_EQ(placeOf(get<Layout>("x")), c.place) << c.attributes;
    // Removed at once, so that the next case finds its own "x" and not this one.
    canvas->destroyAtOnce();
  }
}

TEST_F(UiTest, TheStateOfALayoutCanBeSetInAnyOrder) {
  show("<object name='outer' left='100' top='100' width='800' height='600'/><object name='x' width='50' height='50'/>");
  Layout& outer = get<Layout>("outer");
  Layout& x = get<Layout>("x");
  x.object().setParent(outer.object());
  // The offsets are set before the anchors on purpose. The end state, zero offsets with anchors
  // from 0 to 1, must fill the parent in whatever order it was reached.
  x.setLocalPosition({0, 0});
  x.setOffsetMin({0, 0});
  x.setOffsetMax({0, 0});
  x.setAnchorMin({0, 0});
  x.setAnchorMax({1, 1});
  EXPECT_EQ(x.size(), Vec2(800, 600));  // without waiting for a frame
  EXPECT_EQ(placeOf(x), placeOf(outer));

  x.setPivot({1, 0});
  // Both x anchors lie in the middle, so the offsets alone give the width, 70+30 = 100. In y the
  // anchors span the parent, so the height is 600-10-20 = 570.
  x.setAnchorMin({0.5f, 0});
  x.setAnchorMax({0.5f, 1});
  x.setOffsetMin({-30, 10});
  x.setOffsetMax({70, -20});
  EXPECT_EQ(x.size(), Vec2(100, 570));
  // The pivot is the lower right corner, so the position equals the right and lower offsets.
  EXPECT_EQ(x.anchoredPosition(), Vec2(70, 10));
  EXPECT_EQ(x.offsetMin(), Vec2(-30, 10));
  // The outer object begins at 100 and 1080-100-600 = 380. Its middle is 400 further right, and
  // the left offset takes 30 back, hence 370.
  EXPECT_EQ(placeOf(x), Rect(100 + 370, 380 + 10, 100, 570));

  x.setSize({40, 40});
  x.setAnchoredPosition({0, 0});
  EXPECT_EQ(placeOf(x), Rect(100 + 400 - 40, 380, 40, 40));
  // The result is measured from the pivot, which now lies at 100+400 = 500 and 380.
  EXPECT_EQ(x.fromScreen({500, 380}), Vec2(0, 0));
}

TEST_F(UiTest, RowsAndColumnsShareTheirRoom) {
  show(R"(
    <row name='row' fill='0 0 0 980' gap='10' pad='20 0'>
      <object name='a' width='100' height='40'/> <object name='b' grow='1' height='40'/>
      <object name='free' right='0' top='0' width='8' height='8'/>
      <object name='c' width='200' height='20' active='no'/> <object name='d' grow='3'/>
    </row>
    <column name='column' left='0' top='200' width='300' gap='8'>
      <text name='long' wraps='yes' text='a text that needs more than one line in a column as narrow as this one'/>
      <object name='last' height='10'/>
    </column>)");
  // The row is 100 high and begins at y 980, so an object of height 40 is centred at 1010.
  EXPECT_EQ(placeOf(get<Layout>("row/a")), Rect(20, 1010, 100, 40));
  // Of 1920, the padding leaves 1880, and "a" with two gaps takes 120. Four shares divide the
  // rest, and b gets one: 440. The inactive c takes neither room nor a gap.
  EXPECT_EQ(placeOf(get<Layout>("row/b")).width, (1880 - 120) / 4);
  // Its own edges take this object out of the row: it lies in the corner, beyond the padding, and
  // costs no room.
  EXPECT_EQ(placeOf(get<Layout>("row/free")), Rect(1912, 1072, 8, 8));
  canvas->find("row/c")->setActive(true);
  // Now a, c and three gaps take 330, and b shrinks to 387.5.
  EXPECT_EQ(placeOf(get<Layout>("row/c")).x, 20 + 100 + 10 + (1880.f - 330) / 4 + 10);

  const float text = get<Layout>("column/long").size().y;
  EXPECT_GE(text, 96);
  // The 18 are the gap of 8 and the last object's height of 10.
  EXPECT_EQ(get<Layout>("column").size(), Vec2(300, text + 18));
  get<eng::Label>("column/long").text = "short";
  EXPECT_EQ(get<Layout>("column").size(), Vec2(300, 32 + 18));
  EXPECT_EQ(get<Layout>("column").wantedSize().y, 32 + 18);
}

TEST_F(UiTest, InATallWindowPanesTurnAndEverythingIsLarger) {
  show(R"(<panes name='all' fill='0' gap='40'>
            <panes name='menu' down='yes' width='600' height='500' gap='20'>
              <row name='top' width='300'/><row name='end' height='200'/>
            </panes>
            <row name='scene'><text name='label' text='Scene'><WideOnly/></text></row>
          </panes>)");
  // Waits a frame before it compares, so that panes can turn after the screen was resized.
  const auto expect = [&](const std::map<std::string, Rect>& places) {
    step();
    for (const auto& [name, place] : places)
      EXPECT_EQ(placeOf(get<Layout>(name)), place) << name;
  };
  expect(
      {{"all/menu/top", {0, 220, 600, 860}}, {"all/menu/end", {0, 0, 600, 200}}, {"all/scene", {640, 0, 1280, 1080}}});
  EXPECT_TRUE(canvas->find("all/scene/label")->active());

  auto& screen = eng::the<eng::Screen>();
  screen.resize(720, 1020);
  // Places are in pixels of the screen, so at scale 0.5 the menu's height of 500 becomes 250 and
  // the gap of 40 becomes 20. The scene gets 1020-250-20 = 750 below it. Inside the menu the panes
  // turn the other way, and only now the top's width of 300 counts, as 150.
  EXPECT_EQ(screen.scale(), 0.5f);
  expect(
      {{"all/menu/top", {0, 770, 150, 250}}, {"all/menu/end", {160, 770, 560, 250}}, {"all/scene", {0, 0, 720, 750}}});
  EXPECT_FALSE(canvas->find("all/scene/label")->active());

  write("wide.xml", "<canvas client='yes' wide='yes'/>");
  eng::SceneObject& wide = engine->make("wide.xml");
  // While a wide canvas exists the full 1920 units must fit the width of 720. The scale returns as
  // soon as that canvas is gone.
  EXPECT_EQ(screen.scale(), 720.f / 1920);
  wide.destroyAtOnce();
  EXPECT_EQ(screen.scale(), 0.5f);
}

// The parts of a thing that is moved slowly must not tremble against it.
TEST_F(UiTest, WhatMovesStaysInOnePiece) {
  show(R"(<plate name="toast" look="raised-panel" width="241" height="73">
            <row fill="21 0" gap="9"><icon picture="gear"/><text text="Ysolde"/><badge text="3"/></row>
          </plate>)");
  auto& screen = eng::the<eng::Screen>();
  screen.resize(1280, 720);
  Layout& toast = get<Layout>("toast");
  std::set<std::vector<std::uint32_t>> looks;
  for (int i = 0; i < 20; ++i) {
    // Moves by fractions, so the plate falls between pixels in many different ways.
    toast.setAnchoredPosition({0.23f * static_cast<float>(i), -0.31f * static_cast<float>(i)});
    const auto seen = screen.picture();
    // The background is opaque black, and any other colour belongs to the plate.
    const auto isThere = [&](int x, int y) { return seen->row(y)[x] != 0xff000000; };
    int left = 0, top = 0;
    // Searches down the middle column for the upper edge, then along a row 30 below it for the
    // left edge. That row avoids the corners.
    while (!isThere(640, top))
      ++top;
    while (!isThere(left, top + 30))
      ++left;
    std::vector<std::uint32_t> look;
    for (int y = top; y < top + 48; ++y)
      look.insert(look.end(), seen->row(y) + left, seen->row(y) + left + 160);
    // The piece is cut out relative to the edges found, so equal pieces collapse into one entry. A
    // second entry means that a part shifted against the plate.
    looks.insert(look);
  }
  EXPECT_EQ(looks.size(), 1u);
}

TEST_F(UiTest, ATextTellsItsSizeAtOnce) {
  show("<text name='x' text='a'/>");
  auto& label = get<eng::Label>("x");
  const float narrow = label.preferredSize().x;
  label.text = "a longer text";
  EXPECT_GT(label.preferredSize().x, 4 * narrow);
  EXPECT_EQ(label.layout().size().x, label.preferredSize().x);
}

TEST_F(UiTest, InARowThatIsTooNarrowTheLongestTextGivesWay) {
  show(
      R"(<row name='row' width='400' height='40' gap='10'><text name='long' text='OldRustyKettle16 and all his friends'/>
            <object name='icon' width='40' height='40'/><row name='inner'><text name='short' text='12 tanks'/></row></row>)");
  EXPECT_EQ(get<Layout>("row/icon").size().x, 40);
  EXPECT_EQ(get<Layout>("row/inner/short").size().x, get<eng::Label>("row/inner/short").preferredSize().x);
  // The row is centred, 960-200 to 960+200. The inner row ends exactly at its right edge, so the
  // long text alone gave up the missing width.
  EXPECT_EQ(placeOf(get<Layout>("row/inner")).right(), 960 + 200);
}

TEST_F(UiTest, ATextAsksForNoMoreRoomThanItMay) {
  show(R"(<row name='row' left='0' top='0'><text name='name' widest='200'/><object width='50' height='40'/></row>
          <column name='column' left='0' top='100' width='300'><text name='reason' wraps='yes' highest='100'/></column>
          <text name='toast' wraps='yes' widest='300'/>)");
  // Gives the three labels the same text and returns the row's width, the column's height and the
  // toast's width.
  const auto sizesWith = [&](const std::string& text) {
    for (const char* label : {"row/name", "column/reason", "toast"})
      get<eng::Label>(label).text = text;
    return std::array{get<Layout>("row").size().x, get<Layout>("column").size().y, get<Layout>("toast").size().x};
  };
  const auto [row, column, toast] = sizesWith("short");
  EXPECT_LT(row, 150);
  EXPECT_EQ(column, 32);
  EXPECT_LT(toast, 100);
  std::string endless;
  for (int i = 0; i < 100; ++i)
    endless += "endless ";
  const auto [longRow, longColumn, longToast] = sizesWith(endless);
  // The name stops at 200, and the object beside it adds 50.
  EXPECT_EQ(longRow, 250);
  EXPECT_EQ(longColumn, 100);
  EXPECT_LE(longToast, 300);
  // Only the width of the toast is limited, so the endless text makes it high instead.
  EXPECT_GT(get<Layout>("toast").size().y, 500) << "it wraps there";
}

TEST_F(UiTest, TextsStayReadableInASmallWindow) {
  show("<text name='x' text='Armour' type='small'/>");
  const Vec2 large = get<eng::Label>("x").preferredSize();
  eng::the<eng::Screen>().resize(640, 480);
  step();
  const Vec2 small = get<eng::Label>("x").preferredSize();
  // Sizes are in units of the canvas, so a greater width means larger letters in proportion to the
  // window. The height stays, and with it the layout around the text.
  EXPECT_GT(small.x, 1.2f * large.x);
  EXPECT_FLOAT_EQ(small.y, large.y) << "nothing moves up or down";
}
