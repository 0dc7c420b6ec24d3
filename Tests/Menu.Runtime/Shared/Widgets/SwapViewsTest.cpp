#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"
#include "Menu.Runtime/Shared/Widgets/MultiClick.h"
#include "Menu.Runtime/Shared/Widgets/SpriteSwapView.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
#include "Tests/Engine/Ui/UiFixture.h"

namespace Quarnel::Menu {
struct SwapViewsTest : UiTest {
  std::string seen() {  // the names of what is active below "swap"
    std::string all;
    for (eng::SceneObject* child : canvas->find("swap")->children())
      all += child->active() ? child->name + " " : "";
    return all;
  }
};

TEST_F(SwapViewsTest, ItemsTakeTurns) {
  for (const char* kind : {"collapse", "reel", "fade"}) {
    show("<object name='swap' width='100' height='40'><ItemSwapView _items='a, b, c' animType='" + std::string(kind) +
         "'/><object name='a' fill='0'/><object name='b' fill='0'/><object name='c' fill='0'/></object>");
    auto& swap = get<ItemSwapView>("swap");
    EXPECT_EQ(seen(), "");
    std::string order;
    for (int i = 0; i < 4; ++i) {
      swap.SetNextIndex();
      step(2);
      if (i > 0)
        EXPECT_EQ(seen().size(), 4u) << kind;  // the old one is still on its way out
      step(30);
      order += seen();
    }
    EXPECT_EQ(order, "a b c a ") << kind;
    swap.SetActiveIndex(7, false);
    EXPECT_EQ(seen(), "");
  }
}

TEST_F(SwapViewsTest, AnInterruptedSwapLeavesNothingBehind) {
  show(
      "<object name='swap' width='100' height='40'><ItemSwapView _items='a, b, c' animType='fade'/>"
      "<object name='a' fill='0'/><object name='b' fill='0'/><object name='c' fill='0'/></object>");
  auto& swap = get<ItemSwapView>("swap");
  for (const int index : {0, 1, 2}) {
    swap.SetActiveIndex(index);
    step(2);
  }
  step(30);
  EXPECT_EQ(seen(), "c ");
  swap.SetActiveIndex(0);
  step(2);
  swap.SetActiveIndex(-1, false);
  EXPECT_EQ(seen(), "");
}

TEST_F(SwapViewsTest, ATextChangesOnceForEachNewOne) {
  show(
      "<object name='swap' width='100' height='40'><TextSwapView _text1='one' _text2='two' animType='fade'/>"
      "<text name='one'/><text name='two' text='before'/></object>");
  auto& swap = get<TextSwapView>("swap");
  EXPECT_EQ(swap.text(), "before");
  swap.SetText("5", false);
  EXPECT_EQ(seen(), "one ");
  swap.SetText("5", false);
  EXPECT_EQ(seen(), "one ");
  swap.SetText("6");
  step(40);
  EXPECT_EQ(seen(), "two ");
  swap.SetText("");
  EXPECT_EQ(swap.text(), "");
  step(40);
  EXPECT_EQ(seen(), "");
  swap.SetText("7", false);
  EXPECT_EQ(seen() + swap.text(), "one 7");
}

TEST_F(SwapViewsTest, APictureFadesIntoTheNext) {
  show(
      "<object name='swap' width='100' height='40'><SpriteSwapView _image1='one' _image2='two'/>"
      "<image name='one'/><image name='two'/></object>");
  auto& swap = get<SpriteSwapView>("swap");
  const auto sprite = std::make_shared<const eng::Sprite>(eng::Sprite{.picture = "back"});
  EXPECT_FALSE(swap.SetSprite(nullptr).running());
  EXPECT_TRUE(swap.SetSprite(sprite).running());
  step(30);
  EXPECT_EQ(seen(), "one ");
  swap.SetSprite(sprite);
  step(30);
  EXPECT_EQ(seen(), "two ");
}

TEST_F(SwapViewsTest, FastClicksAndLongPressesAreTold) {
  show("<button name='go' width='200'/>");
  auto& button = get<eng::Button>("go");
  eng::Subscriptions owner;
  int runs = 0, taps = 0;
  step(50);
  OnClicks(owner, button, 2, 0.5, [&] { ++runs; });
  OnLongTap(owner, button, 0.4, [&](const eng::PointerEvent&) { ++taps; });
  step(50);
  const std::pair<int, int> clicks[] = {{15, 0}, {15, 1}, {30, 1}, {40, 1}, {15, 1}, {15, 2}};  // frames after, runs
  for (const auto& [frames, expected] : clicks) {
    click(button);
    EXPECT_EQ(runs, expected);
    step(frames);
  }
  EXPECT_EQ(taps, 0);
  press(button.layout().toScreen({}));
  step(30);
  EXPECT_EQ(taps, 1);
}
}  // namespace Quarnel::Menu
