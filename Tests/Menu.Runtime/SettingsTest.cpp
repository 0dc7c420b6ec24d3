/*
 * Drives the settings pages the way a player does, by clicks, typed text and passing time, and
 * checks the screen, the live settings, the stored preferences and the fake backend. A page works
 * on a draft: choices show at once in its widgets, but key bindings and the firing hand reach the
 * mapping or the settings only through the save button. The fixture's helpers open a page and read
 * its key slots. The field checks are also called directly with good and bad texts. The last test
 * builds a region list over a fake game client and an Http whose delay is written into the
 * address.
 */
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Base/Text.h"
#include "Engine/Http/Http.h"
#include "Engine/Ui/Focus.h"
#include "Menu.Runtime/Account/AddEmailAuthView.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Tests/Client/FakeGameClient.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using GameServer::GameAction;
class SettingsTest : public ScreenTest {
 protected:
  void OpenPage(const std::string& name) {
    Open("options/" + name);
    Pass(1);
  }
  // Edits the fake backend's own account in place, lets two seconds pass and only then opens the
  // account page. The reference it returns is that same account, so a test can watch what the
  // backend has stored and not just what the page shows.
  Api::StandIn::Account& OpenAccountOfADevice() {  // which has no e-mail yet
    OpenPage("general");
    auto& account = backend.TheWorld().account;
    account.SignIns = {"device 1"};
    account.User.LoginMethods = {{"device"}};
    account.User.Email = {};
    Pass(2);
    OpenPage("account");
    return account;
  }
  // The number of the action is used as the index of the row, so the page has to build its rows in
  // the order of the enum, with none left out. A number past the last row throws from at().
  eng::Button& Slot(GameAction action, bool main) {  // rows stand in the order of the actions
    const auto rows = The<eng::Layout>("keys/rows").object().children();
    return *rows.at(static_cast<std::size_t>(action))->find(main ? "main" : "additional")->get<eng::Button>();
  }
  // Arrow keys are drawn as one picture that is turned, with the text object switched off. The
  // angle tells which arrow it is: LeftArrow reads as "arrow 0" and DownArrow as "arrow 90".
  static std::string Shown(const eng::Button& slot) {
    const eng::SceneObject& text = *slot.object().find("key");
    return text.active() ? text.get<eng::Label>()->text()
                         : fmt::format("arrow {}", slot.object().find("arrow")->get<eng::Layout>()->angle());
  }
};

TEST_F(SettingsTest, KeysAreBoundByMouseAndByKeyboard) {
  OpenPage("controls");
  Save("settings-keys");
  // The layout is kept by reference, so each later size() reads the current width of the slot.
  const auto& fire = Slot(GameAction::Fire, true).layout();
  const float before = fire.size().x;
  Click(fire);
  EXPECT_EQ(Shown(Slot(GameAction::Fire, true)), "Press a key");
  // Two samples, after 0.1 and after 0.6 seconds, show that the width is still on its way at the
  // first: before < soon < the width at the end.
  Pass(0.1);
  const float soon = fire.size().x;
  Pass(0.5);
  EXPECT_LT(soon, fire.size().x) << "it grows softly";
  EXPECT_LT(before, soon);
  EXPECT_TRUE(Sees("Esc keeps the key, Delete clears it"));
  // The second click moves the waiting from Fire to MoveUp. The arrow pressed next therefore goes
  // to MoveUp, while Fire shrinks back to its old width and keeps Space.
  Click(Slot(GameAction::MoveUp, true).layout());  // only the last one waits
  Save("settings-keys-wait");
  Press(eng::Key::LeftArrow);
  Pass(0.5);
  EXPECT_FLOAT_EQ(fire.size().x, before);
  Save("settings-keys-bound");
  EXPECT_EQ(Shown(Slot(GameAction::Fire, true)), "Space");
  EXPECT_EQ(Shown(Slot(GameAction::MoveUp, true)), "arrow 0");
  // LeftArrow is by default the additional key of MoveLeft. Binding it to MoveUp takes it away
  // there.
  EXPECT_EQ(Shown(Slot(GameAction::MoveLeft, false)), "-") << "no key stands in two slots";

  eng::Button& slot = Slot(GameAction::UseSlot2, false);
  Press(eng::Key::Tab);  // from here on without the pointer
  slot.focus();
  // Each round opens the slot with Return and then binds the next key. Tab and Return are in the
  // list because they otherwise move the focus or press the button; while the slot waits they must
  // be bound like the rest.
  for (const auto& [key, shown] : {std::pair(eng::Key::Space, "Space"), std::pair(eng::Key::Tab, "Tab"),
                                   std::pair(eng::Key::Return, "Enter"), std::pair(eng::Key::DownArrow, "arrow 90")}) {
    Press(eng::Key::Return);
    Press(key);
    // The repeat arrives after the key is bound. It must neither open the slot again, which would
    // show "Press a key", nor carry the focus away, as a repeated Tab might.
    eng::the<eng::Input>().put({.kind = eng::InputEvent::KeyRepeat, .key = key});  // it is held a little longer
    Pass(0.1);
    EXPECT_EQ(Shown(slot), shown);
    EXPECT_TRUE(slot.hasFocus());
  }
  // The first round gave Space to UseSlot2 and so emptied Fire. Rebinding UseSlot2 afterwards
  // doesn't hand Space back.
  EXPECT_EQ(Shown(Slot(GameAction::Fire, true)), "-");
  Press(eng::Key::Return);
  Press(eng::Key::None);
  EXPECT_EQ(Shown(slot), "Press a key") << "nobody can drive with a key that the game doesn't know";
  Press(eng::Key::Escape);
  EXPECT_EQ(Shown(slot), "arrow 90");
  EXPECT_TRUE(Has("keys")) << "escape ended only the waiting";
  Press(eng::Key::Return);
  Press(eng::Key::Delete);
  EXPECT_EQ(Shown(slot), "-");

  const auto& keys = eng::the<GameInputKeyboardMapping>();
  // The mapping still holds Space for Fire although the page shows "-", because the page changes
  // its own draft until it is saved.
  EXPECT_EQ(keys.TryGetActionKey(GameAction::Fire, true), eng::Key::Space) << "nothing is saved yet";
  // Switching tabs builds no fresh draft: the unsaved arrow of MoveUp has to be there on the
  // return.
  ClickText("General");
  Pass(0.5);
  ClickText("Controls");
  Pass(0.5);
  EXPECT_EQ(Shown(Slot(GameAction::MoveUp, true)), "arrow 0") << "another page changes nothing";
  Click("save");
  Pass(1);
  EXPECT_EQ(keys.TryGetActionKey(GameAction::MoveUp, true), eng::Key::LeftArrow);
  // A cleared slot is saved too, as no key at all and not as the default Space.
  EXPECT_EQ(keys.TryGetActionKey(GameAction::Fire, true), std::nullopt);
}
TEST_F(SettingsTest, AllSoundsFollowTheVolumes) {
  SignIn();
  engine.changeScene("scenes/1_Menu.xml").forget();
  Pass(3);
  auto& settings = GlobalSettings::Instance();
  Click("sounds");
  Pass(0.6);
  Save("quick-sound");
  EXPECT_TRUE(The<eng::Toggle>("quick-sound/on").on());
  // Music at 0.5 is set while the panel is open, the two zeros while it is closed, so the second
  // opening has to read the volumes afresh.
  settings.MusicVolume = 0.5f;
  Press(eng::Key::Escape);
  Pass(1);
  settings.MusicVolume = 0;
  settings.SoundVolume = 0;
  Click("sounds");
  Pass(0.6);
  Save("quick-sound-off");
  EXPECT_FALSE(The<eng::Toggle>("quick-sound/on").on());
  // Switching on from silence sets both volumes to 1. The 0.5 that music had before isn't brought
  // back.
  Click("quick-sound/on");
  EXPECT_EQ(settings.MusicVolume(), 1);
  EXPECT_EQ(settings.SoundVolume(), 1);
  // Music at 0 turns the switch off while sound is still 1. That change of the switch must not act
  // like a click and write the volumes in turn.
  The<eng::Slider>("quick-sound/music").value = 0;
  EXPECT_EQ(settings.SoundVolume(), 1) << "the switch only follows";
  EXPECT_FALSE(The<eng::Toggle>("quick-sound/on").on());
}
TEST_F(SettingsTest, DevelopersFindMoreSwitchesBelowThePage) {
  OpenPage("general");
  Save("settings-general");
  EXPECT_FALSE(Has("more"));
  FrameOpener::Current().GoBack();
  // The start setting is put in after the first page is left, so the page that opens next is the
  // one that shows the extra switches.
  eng::the<eng::ApplicationServices>().startSettings["debug"] = "1";
  OpenPage("general");
  Press(eng::Key::Tab);
  EXPECT_EQ(eng::the<eng::Focus>().focused()->object().name, "general") << "keys begin at the tabs";
  // Walks by Tab alone until the focus reaches an object named "value", which proves that the
  // extra switches can be reached by keyboard. The loop has no other end.
  while (eng::the<eng::Focus>().focused()->object().name != "value")
    Press(eng::Key::Tab);
  Pass(1);
  Save("settings-general-debug");
  // Compares with the value before the click, so the test holds whichever way the switch stood at
  // first.
  const bool before = GlobalSettings::Instance().Debug();
  Click("more/options/option/value");
  EXPECT_NE(GlobalSettings::Instance().Debug(), before);
}
TEST_F(SettingsTest, WhatIsScaledToItsPlaceWorksThere) {
  // The screen is made taller than wide before the page opens, which leaves the choices with a
  // scale other than 1. The click below then has to hit the switch where it is drawn.
  eng::the<eng::Screen>().resize(700, 1000);
  OpenPage("general");
  Save("settings-tall");
  EXPECT_NE(The<eng::Layout>("general/choice").scale(), (eng::Vec2{1, 1}));
  const bool shows = GlobalSettings::Instance().ShowDamage();
  Click("general/hits");
  EXPECT_NE(GlobalSettings::Instance().ShowDamage(), shows);
}
TEST_F(SettingsTest, OnATouchScreenOneChoosesTheHandThatFires) {
  auto& settings = GlobalSettings::Instance();
  // With detection off, MobileInput alone decides whether the page offers hands or keys.
  settings.MobileInputAutoDetect = false;
  settings.MobileInput = true;
  settings.Save();
  OpenPage("controls");
  Save("settings-touch");
  EXPECT_FALSE(Has("keys"));
  EXPECT_TRUE(Has("right-hand/chosen"));
  Click("left-hand");
  EXPECT_TRUE(Has("left-hand/chosen"));
  EXPECT_FALSE(Has("right-hand/chosen"));
  // Cancel drops the choice: the page showed the left hand as chosen, yet the setting still says
  // right.
  ClickText("Cancel");
  Pass(1);
  EXPECT_TRUE(settings.MobileInputRightHand());
  OpenPage("controls");
  Click("left-hand");
  Click("save");
  Pass(1);
  // The fallback is 1, so a 0 can only come from a value that was really stored.
  EXPECT_EQ(eng::the<eng::Preferences>().getInt("mobile_input_right_hand", 1), 0);
}
TEST_F(SettingsTest, OnABadDiskTheyHoldAndThePlayerIsToldThatTheyAreNotStored) {
  write("taken", "");  // no folder, so that no file can be made in it
  // The path leads through "taken", which is a plain file, so writing the preferences must fail.
  // They are replaced before the page opens.
  engine.provide(std::make_unique<eng::Preferences>(folder / "taken/preferences"));
  OpenPage("general");
  The<eng::Slider>("music").value = 0;
  Click("save");
  Pass(1);
  // The failed write doesn't keep the page open or undo the volume; it is told through trouble()
  // instead.
  EXPECT_FALSE(Has("save"));
  EXPECT_EQ(GlobalSettings::Instance().MusicVolume(), 0);
  EXPECT_NE(eng::the<eng::ApplicationServices>().trouble(), "");
  // The trouble was expected here, so the errors gathered on the way are dropped.
  errors.clear();
}
TEST_F(SettingsTest, AnEmailIsAddedToTheAccount) {
  OpenAccountOfADevice();
  Save("settings-account");
  ClickText("Add");
  Pass(0.5);
  EXPECT_EQ(The<eng::Button>("save").look(), eng::lookOf("raised")) << "the form has the amber button";
  Click("submit");
  Click("form/email/field");
  Type("a.newcomer@example.org");
  Click("form/nickname/field");
  // "Anna" has four characters, one too few. The "_1" typed next makes it "Anna_1" with six, and
  // the error goes away.
  Type("Anna");
  EXPECT_EQ(Text("form/nickname/error/message"), "5 - 16 characters: letters, digits and _");
  Type("_1");
  EXPECT_FALSE(The<InputControlView>("form/nickname").HasError());
  Click("form/password/field");
  Type("Secret1");
  Click("form/repeated/field");
  Type("Secret2");
  EXPECT_EQ(Text("form/repeated/error/message"), "The passwords must match");
  Save("settings-account-email");
  EXPECT_FALSE(The<eng::Button>("submit").interactable());
  Click("form/password/field");
  // Control+A selects the old password, so the typing replaces it. The error stands at the
  // repeated field, which isn't touched, so a change of the first password has to check the second
  // one again.
  Press(eng::Key::A, eng::Modifier::Control);
  Type("Secret2");
  EXPECT_FALSE(The<InputControlView>("form/repeated").HasError());
  Save("settings-account-email-ready");
  const int before = backend.requests;
  // Puts in down, up, down, up of Return with no time passing between them. The form must send one
  // request for the two presses, so it has to lock itself on the first.
  for (int i = 0; i < 4; ++i)  // within one frame
    eng::the<eng::Input>().put(
        {.kind = i % 2 ? eng::InputEvent::KeyUp : eng::InputEvent::KeyDown, .key = eng::Key::Return});
  Pass(0.1);
  EXPECT_EQ(backend.requests, before + 1);
  Save("settings-account-email-wait");
  Pass(3);
  EXPECT_EQ(errors, std::vector<std::string>());
  EXPECT_FALSE(Has("form"));
  EXPECT_TRUE(Sees("a.newcomer@example.org"));
  EXPECT_TRUE(Sees("Added"));
  EXPECT_EQ(The<eng::Button>("save").look(), eng::lookOf("save"));
  Save("settings-account-linked");
}
TEST_F(SettingsTest, AnEmailIsAddedThoughTheAnswerGetsLost) {
  const auto& account = OpenAccountOfADevice();
  ClickText("Add");
  Pass(0.5);
  // The address is typed with a space at each end, and the backend must get it without them.
  for (const auto& [field, text] :
       std::initializer_list<std::pair<const char*, const char*>>{{"form/email/field", " max+tank@example.info "},
                                                                  {"form/nickname/field", "Max_1"},
                                                                  {"form/password/field", "Secret1"},
                                                                  {"form/repeated/field", "Secret1"}}) {
    Click(field);
    Type(text);
  }
  Press(eng::Key::Return);
  // Steps until the backend has stored the address, at most 50 times. Only then do the losses
  // begin, so the change has taken effect and it is the answer that goes missing. The page must
  // find the address on the account and not report a failure.
  for (int i = 0; i < 50 && !account.User.Email; ++i)
    Step();
  EXPECT_EQ(account.User.Email, "max+tank@example.info");
  backend.losses = 1;
  Pass(0.5);
  backend.losses = 0;
  Pass(4);
  EXPECT_FALSE(Has("form"));
  EXPECT_FALSE(Sees("Failed"));
  EXPECT_TRUE(Sees("max+tank@example.info"));
}
TEST_F(SettingsTest, WhatIsWrongWithAFieldIsTold) {
  // Spaces around an address are ignored, so "   " counts as empty and not as invalid. The domain
  // needs a dot with something before it: "a@example" and "a@.org" fail. The last text is 100,000
  // letters long, to show that length alone does no harm, and is cut to 30 for the message.
  const std::pair<std::string, std::string> emails[] = {{"", "Email is required"},
                                                        {"a.b-c_1@example.org", ""},
                                                        {"a@b.co.uk", ""},
                                                        {" max+tank@example.info ", ""},
                                                        {"a@b.shop", ""},
                                                        {"   ", "Email is required"},
                                                        {"a b@example.org", "Email is invalid"},
                                                        {"a@.org", "Email is invalid"},
                                                        {"@example.org", "Email is invalid"},
                                                        {"a@example", "Email is invalid"},
                                                        {"a@b@c.org", "Email is invalid"},
                                                        {std::string(100'000, 'a'), "Email is invalid"}};
  for (const auto& [email, problem] : emails)
    EXPECT_EQ(EmailProblem(email), problem) << email.substr(0, 30);
  // Lengths are counted in characters, not bytes: "Ромашка_1987" has 12 characters but takes 19
  // bytes in UTF-8. The other two stand at the limits, 5 and 16.
  for (const char* nickname : {"abcde", "Ромашка_1987", "abcdefghijklmnop"})
    EXPECT_EQ(NicknameProblem(nickname), "") << nickname;
  for (const char* nickname : {"abcd", "abcdefghijklmnopq", "ab-cde"})
    EXPECT_NE(NicknameProblem(nickname), "") << nickname;
  for (const char* password : {"Abcde1", "A b c . 1"})
    EXPECT_EQ(PasswordProblem(password), "") << password;
  // Each text breaks one rule, apart from the empty one: five characters, no capital, no small
  // letter, no digit, and 26 characters, which is too long. Six are enough, as "Abcde1" shows
  // above.
  for (const char* password : {"", "Abcd1", "abcde1", "ABCDE1", "Abcdef", "Abcdefghijklmnopqrstuvwxy1"})
    EXPECT_NE(PasswordProblem(password), "") << password;
}
TEST_F(SettingsTest, OnlyAChosenRegionIsSaved) {
  // Reads the backend's account anew at each call, so it tells what has arrived there and not what
  // the page shows.
  const auto region = [&] { return backend.TheWorld().account.User.Region; };
  const auto before = region();
  OpenPage("region");
  Pass(2);
  Save("settings-region");
  Click("save");
  Pass(2);
  EXPECT_EQ(region(), before);
  OpenPage("region");
  Pass(2);
  const auto choose = [this](int place) {
    Click(The<eng::ItemList>("regions").at(static_cast<std::size_t>(place))->get<eng::Button>()->layout());
    Click("save");
    Pass(2);
  };
  // Picks a place that surely differs from the selected one: 1 if that is 0, otherwise 0. The list
  // needs at least two regions for this.
  const int first = The<eng::ItemList>("regions").selected(), other = first == 0 ? 1 : 0;
  choose(other);
  const auto chosen = region();
  EXPECT_NE(chosen, before);

  backend.losses = 1;
  // While requests are lost, the player goes to the first region and back to the other. Once the
  // losses end, the last choice must win; a late repeat of the first one would leave the wrong
  // region.
  for (const int place : {first, other}) {  // and back, before the backend has heard of it
    OpenPage("region");
    choose(place);
  }
  backend.losses = 0;
  Pass(30);
  EXPECT_EQ(region(), chosen);
}

struct Ways final : eng::Http {  // "http://a/80" answers after 80 ms, "http://a/" with an error
  eng::Task<eng::HttpReply> send(eng::HttpRequest request) override {
    const auto milliseconds = eng::numberIn<int>(request.address.substr(9));
    co_await eng::realDelay(milliseconds.value_or(0) / 1000.0);
    co_return eng::HttpReply{.status = milliseconds ? 200 : 500};
  }
};
TEST_F(GameTest, ARegionTellsTheMeanLoadAndTheShortestWayOfItsServers) {
  // The game takes ownership of the client, and the reference stays behind to set the answers.
  auto& backend = *new Client::FakeGameClient;
  Client::Game::Build(std::unique_ptr<Client::IGameClient>(&backend));
  engine.provide<eng::Http>(std::make_unique<Ways>());
  write("regions.xml", "<canvas client='yes'><object use='menu/account/region-list.xml'/></canvas>");
  engine.make("regions.xml");
  const auto server = [](const char* region, int load, const char* ping) {
    return Api::Optional(Api::ClientGameServerInfoDto{.Region = region, .PingUrl = ping, .Load = load});
  };
  // The three "eu" loads have a mean of about 65.7, and of their pings 400, 200 and a failure the
  // shortest is 200. The two "asia" loads would overflow an int if they were added as such. A
  // region shows "-" when no server gives a time, be it for an error or an empty address.
  backend.Answer("ClientGetGameServers",
                 Api::PageDtoClientGameServerInfoDto{
                     .Content = {{server("eu", 65, "http://a/400"), server("us", 20, ""),
                                  server("eu", 66, "http://a/200"), server("eu", 66, "http://a/"),
                                  server("asia", 2147483647, "http://a/"), server("asia", 2147483647, "")}}});
  Pass(1.5);
  std::string all;
  // Ends at the first place without a row. Only the first digit of the ping is kept, since the
  // measured time is a little over 200 and differs from run to run.
  for (std::size_t i = 0; eng::SceneObject* row = The<eng::ItemList>("regions").at(i); ++i)
    all += fmt::format("{} {} {}; ", Find(*row, "name")->get<eng::Label>()->text(),
                       Find(*row, "load-name")->get<eng::Label>()->text(),
                       Find(*row, "ping")->get<TextSwapView>()->text().substr(0, 1));
  EXPECT_EQ(all, "eu Busy 2; us Free -; asia Full -; ");
}
}  // namespace
}  // namespace Quarnel::Menu
