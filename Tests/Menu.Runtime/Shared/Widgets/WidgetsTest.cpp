#include "Common/Resource/ResourceManager.h"
#include "Engine/Application/ApplicationServices.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/Widgets/ButtonClick.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shared/Widgets/InputFieldExt.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shared/Widgets/TextTestConverters.h"
#include "Menu.Runtime/Shared/Widgets/UITimer.h"
#include "Tests/Engine/Ui/UiFixture.h"

namespace Quarnel::Menu {
using WidgetsTest = UiTest;

struct PicturesOnDemand : Common::IResourceManager {
  eng::Task<Common::Sprite> LoadSpriteAsync(std::optional<std::string> path) override {
    asked.push_back(path.value_or(""));
    loads.emplace_back();
    if (asked.back().empty())
      loads.back().set(nullptr);
    return loads.back().task();
  }
  eng::Task<Common::Texture> LoadTextureAsync(std::optional<std::string>) override { co_return nullptr; }
  std::vector<std::string> asked;
  std::vector<eng::Completion<Common::Sprite>> loads;
};

TEST_F(WidgetsTest, APictureFollowsItsLatestAddress) {
  show("<image name='tank' width='100' picture='back'><RemotePicture instead='user'/></image>");
  const auto loader = std::make_shared<PicturesOnDemand>();
  Common::ResourceManager::SetInstance(loader);
  auto& remote = get<RemotePicture>("tank");
  auto& image = get<eng::Image>("tank");
  const auto first = std::make_shared<const eng::Sprite>(), second = std::make_shared<const eng::Sprite>();
  remote.Show("a");
  remote.Show("a");
  EXPECT_EQ(image.picture(), "user");
  loader->loads[0].set(first);
  EXPECT_EQ(image.sprite(), first);
  remote.Show("b");
  EXPECT_FALSE(image.sprite());
  remote.Show("c");
  loader->loads[2].set(second);
  loader->loads[1].set(first);  // late
  EXPECT_EQ(image.sprite(), second);
  remote.Show("d");
  loader->loads[3].fail(std::make_exception_ptr(std::runtime_error("offline")));
  EXPECT_FALSE(image.sprite());
  EXPECT_EQ(image.picture(), "user");
  EXPECT_EQ(loader->asked, (std::vector<std::string>{"a", "b", "c", "d"}));
  remote.Show("file:///e");
  loader->loads[4].fail(std::make_exception_ptr(Common::NotSupportedError("a file of this computer")));
  step(200);
  EXPECT_EQ(loader->asked.size(), 5u) << "one is wanted no more, the other can never be loaded";
}

TEST_F(WidgetsTest, TheSmallPictureStandsInForTheLargeOne) {
  show("<soft-picture name='tank' instead='user'/>");
  const auto loader = std::make_shared<PicturesOnDemand>();
  Common::ResourceManager::SetInstance(loader);
  const auto small = std::make_shared<const eng::Sprite>(), large = std::make_shared<const eng::Sprite>();
  const auto shown = [&] {  // once it has changed softly
    step(50);
    return get<RemotePicture>("tank").object().activeBelow<eng::Image>().front()->sprite();
  };
  get<RemotePicture>("tank").ShowLarge({.Image = Api::TankImage{.Full = "large", .Half = "small"}});
  EXPECT_EQ(shown()->picture, "user");
  loader->loads[1].set(small);
  EXPECT_EQ(shown(), small);
  loader->loads[0].set(large);
  EXPECT_EQ(shown(), large);

  get<RemotePicture>("tank").ShowLarge({.Image = Api::TankImage{.Full = "", .Half = "small of another"}});
  EXPECT_EQ(shown()->picture, "user");
  loader->loads.back().set(small);
  EXPECT_EQ(shown(), small);
}
TEST_F(WidgetsTest, AMissingPictureIsReplacedByAnother) {
  show("<image name='avatar' width='100'><RemotePicture instead='user'/></image>");
  get<RemotePicture>("avatar").Show(Api::Text());
  EXPECT_EQ(get<eng::Image>("avatar").picture(), "user");
}

TEST_F(WidgetsTest, ATimerCountsToItsEnd) {
  show("<timer name='timer'/>");
  auto& timer = get<UITimer>("timer");
  const auto shown = [&] {
    std::string digits;
    for (const char* name : {"hours1", "hours2", "minutes1", "minutes2", "seconds1", "seconds2"})
      digits += get<TextSwapView>("timer/" + std::string(name)).text();
    return digits;
  };
  const std::pair<double, const char*> cases[] = {{-5, "000000"}, {3723, "010203"}, {360000, "1000000"}, {3, "000003"}};
  for (const auto& [delay, expected] : cases) {
    timer.SetDelay(delay);
    EXPECT_EQ(shown(), expected);
  }
  step(75);
  EXPECT_EQ(shown(), "000001");
  timer.setEnabled(false);
  step(25);
  timer.SetDelay(9);
  step(100);
  timer.setEnabled(true);
  step();
  EXPECT_EQ(shown(), "000006");
  step(500);
  EXPECT_EQ(shown(), "000000");
}

TEST_F(WidgetsTest, AFieldCarriesItsNameAndItsError) {
  show("<input-control name='mail' width='536' icon='mail' placeholder='E-mail'/><button name='other' top='20'/>");
  auto& input = get<InputControlView>("mail");
  const auto& name = canvas->find("mail")->allBelow<eng::Label>().front()->layout();
  const auto& error = get<eng::Layout>("mail/error");
  const auto& line = get<eng::Graphic>("mail/edge/line");
  const eng::Colour amber = engine->library().colour("amber"), coral = engine->library().colour("coral");
  EXPECT_EQ(name.y(), 0);
  EXPECT_EQ(line.layout().size().x, 0);

  click(*input.field);
  step(30);
  EXPECT_GT(name.y(), 10);
  EXPECT_GT(line.layout().size().x, 500);
  EXPECT_EQ(line.tint(), amber);
  type("x");
  get<eng::Button>("other").focus();
  step(30);
  EXPECT_GT(name.y(), 10);  // there is a text
  EXPECT_EQ(line.layout().size().x, 0);

  input.SetErrorMessage("No such address");
  step(60);
  EXPECT_TRUE(input.HasError() && input.field->wrong());
  EXPECT_EQ(line.tint(), coral);
  EXPECT_EQ(error.scale().y, 1);
  EXPECT_EQ(name.x(), 0);
  input.SetErrorMessage("Too long", false);
  EXPECT_EQ(get<eng::Label>("mail/error/message").text(), "Too long");
  input.SetErrorMessage("", false);
  EXPECT_EQ(error.scale().y, 0);
  EXPECT_FALSE(input.HasError() || input.field->wrong());
  input.SetText("");
  step(30);
  EXPECT_EQ(name.y(), 0);
}

TEST_F(WidgetsTest, ButtonsOfAFieldClearAndSubmitIt) {
  show(
      "<text-field name='find' width='400'><InputFieldExt/><bare-button name='clear' icon='close' right='60'/>"
      "<bare-button name='submit' icon='search' right='0'/></text-field>");
  auto& field = get<eng::TextField>("find");
  std::string sent;
  eng::Subscriptions owner;
  owner.on(field.submitted, [&](const std::string& text) { sent += text + ";"; });
  EXPECT_FALSE(get<eng::Button>("find/clear").object().active());
  field.text = "Holly";
  step();
  click(get<eng::Button>("find/submit"));
  click(get<eng::Button>("find/clear"));
  EXPECT_EQ(sent, "Holly;");
  EXPECT_EQ(field.text(), "");
}

TEST_F(WidgetsTest, APlacementFollowsTheSizeOfItsPlace) {
  show(
      "<object name='place' width='700' height='100'>"
      "<LayoutChangeByScreenRatio targets='value' conditions='width < 800: 1, width < 1200: 2'/>"
      "<object name='value'><LayoutStateBehaviour _states='0 0 0 0 1 1 0 0 0 0, 0 0 0 0 0 1 0 0 50 0, "
      "0 0 1 0 1 1 -80 0 0 0'/></object></object>");
  auto &place = get<eng::Layout>("place"), &value = get<eng::Layout>("place/value");
  for (const auto& [wide, left, width] : {std::tuple(700, 0, 50), {1000, 920, 80}, {1300, 0, 1300}, {750, 0, 50}}) {
    place.width = static_cast<float>(wide);
    step(2);
    EXPECT_EQ(value.corners()[0].x - place.corners()[0].x, left) << wide;
    EXPECT_EQ(value.size().x, width) << wide;
  }
}
TEST_F(WidgetsTest, NewContentsAreScrolledToTheirPlace) {
  show(
      "<scroll name='rows' width='200' height='100'><ScrollViewLatePosition verticalNormalizedPosition='0.5'/>"
      "<column><object height='500'/></column></scroll>");
  EXPECT_EQ(get<eng::ScrollView>("rows").offset(), 0);
  step(3);
  EXPECT_EQ(get<eng::ScrollView>("rows").offset(), 200);
}
TEST_F(WidgetsTest, ALockedButtonCanBeUsedAgainHoweverItsRequestEnds) {
  show("<button name='buy' text='Buy'/>");
  auto& buy = get<eng::Button>("buy");
  for (const bool fails : {false, true}) {
    eng::Completion<int> reply;
    const eng::Task<int> answer = LockInteractableAsync(eng::Ref(&buy), reply.task());
    EXPECT_FALSE(buy.interactable());
    fails ? reply.fail(std::make_exception_ptr(std::runtime_error("refused"))) : reply.set(7);
    EXPECT_TRUE(buy.interactable());
    ASSERT_FALSE(answer.running());
    EXPECT_EQ(bool(answer.state()->failure), fails);
  }
}
TEST_F(WidgetsTest, AnEventPressesAButton) {
  show("<text-field name='chat' submitted='send:Click'/><button name='send' text='Send'><ButtonClick/></button>");
  int sent = 0;
  eng::Subscriptions owner;
  owner.on(get<eng::Button>("send").click, [&] { ++sent; });
  get<eng::TextField>("chat").submitted("Hello");
  EXPECT_EQ(sent, 1);
}
TEST_F(WidgetsTest, NumbersOfEventsBecomeTexts) {
  show(
      "<slider name='volume' width='300' maximum='10' changed='amount:SetValue'/>"
      "<text name='amount'><TextTestConverters/></text>");
  get<eng::Slider>("volume").value = 2.5f;
  EXPECT_EQ(get<eng::Label>("amount").text(), "2.5");
  get<TextTestConverters>("amount").SetValue(7);
  EXPECT_EQ(get<eng::Label>("amount").text(), "7");
  Clipboard::Instance().CopyToClipboard("IMMRR");
  EXPECT_EQ(eng::the<eng::ApplicationServices>().clipboard, "IMMRR");
}
}  // namespace Quarnel::Menu
