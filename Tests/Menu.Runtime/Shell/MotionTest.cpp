#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using namespace InterfaceAnimation;

struct MotionTest : GameTest {
  MotionTest() {
    write("Moves.xml", R"(<canvas client="yes">
      <plate name="page" width="800" height="400"/><plate name="card" width="80" height="40"/>
      <plate name="slot" width="80" height="40" position="100 0"/><text name="text" text="Red" colour="#FF0000"/></canvas>)");
    engine.make("Moves.xml");
    Step();
  }
  eng::Layout& page() { return The<eng::Layout>("page"); }
};

TEST_F(MotionTest, ScreensSlideALittleTooFarAndBack) {
  const std::tuple<const char*, void (*)(eng::Layout&), eng::Vec2, eng::Vec2> slides[] = {
      {"from the right", [](eng::Layout& page) { MovingFromRight(page); }, {800, 0}, {-25, 0}},
      {"from the left", [](eng::Layout& page) { MovingFromLeft(page); }, {-2400, 0}, {25, 0}},
      {"from below", [](eng::Layout& page) { MovingFromBottom(page); }, {0, -400}, {0, 25}}};
  for (const auto& [name, slide, start, turn] : slides) {
    slide(page());
    EXPECT_EQ(eng::Vec2(page().x(), page().y()), start) << name;
    Pass(0.3);
    EXPECT_NEAR(page().x(), turn.x, 1) << name;
    EXPECT_NEAR(page().y(), turn.y, 1) << name;
    Pass(0.2);
    EXPECT_EQ(eng::Vec2(page().x(), page().y()), eng::Vec2()) << name;
  }
}
TEST_F(MotionTest, WindowsGrowALittleTooLargeAndShrinkToNothing) {
  ZoomInAnimation(page());
  EXPECT_EQ(page().scale().x, 0);
  Pass(0.3);
  EXPECT_NEAR(page().scale().x, 1.2, 0.01);
  Pass(0.2);
  EXPECT_EQ(page().scale().x, 1);
  ZoomOutAnimation(page());
  Pass(0.5);
  EXPECT_EQ(page().scale().x, 0);
}
TEST_F(MotionTest, ATextAppearsInItsOwnColourOrInTheOneAskedFor) {
  auto& text = The<eng::Label>("text");
  FadeInAnimation(text);
  EXPECT_EQ(text.tint(), (eng::Colour{255, 0, 0, 0}));
  Pass(0.5);
  EXPECT_EQ(text.tint(), (eng::Colour{255, 0, 0}));
  FadeInWhiteText(text);
  Pass(0.5);
  EXPECT_EQ(text.tint(), (eng::Colour{255, 255, 255}));
}
TEST_F(MotionTest, ACardComesFromBesideItsPlace) {
  auto &card = The<eng::Layout>("card"), &slot = The<eng::Layout>("slot");
  for (const float from : {-100, 300}) {
    from < 0 ? MovingCardFromLeft(card, slot) : MovingCardFromRight(card, slot);
    EXPECT_EQ(card.x(), from);
    Pass(0.5);
    EXPECT_EQ(card.x(), 100);
    EXPECT_EQ(eng::Group::of(card.object()).alpha(), 1);
  }
}
}  // namespace
}  // namespace Quarnel::Menu
