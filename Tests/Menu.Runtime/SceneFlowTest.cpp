// The menu's scene as a player meets it, and the way between the scenes.
#include "Client/HttpGameClientProvider.h"
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Tasks/Workers.h"
#include "GameServer/Rooms/TileMapManager.h"
#include "Match.Shared/RpcClientPubSub.h"
#include "Menu.Runtime/Match/Hud/FinishMatchView.h"
#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Scenes/RouteManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
// Tests here prepare the backend and the stored tokens, load the menu scene with Start(), let time
// run with Pass() and then look at what is on the screen. The order matters: a player has to be
// signed in, or the tokens stored, before Start(), since the start decides from them which screen
// opens.
class SceneFlowTest : public ScreenTest {
 protected:
  void Start() {
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(0.1);
  }
  // Signs in at the backend directly and stores the tokens under keys that end in "@" and the API
  // owner, where the client looks at its next start. The expiry date picks the way in: with one in
  // the future the access token is used as it is, with kLongAgo a new one has to be fetched first.
  void WasSignedIn(const char* tokenEnds = "2999-01-01T00:00:00Z") {  // when the program ran last
    const Api::AccessRefreshToken tokens =
        backend.Accounts().UserSignIn({.Email = backend.emails[0], .Password = "secret"}, {});
    Common::PlayerPrefsStorageImpl stored;
    const std::string owner = "@" + Client::HttpGameClientProvider::GetApiOwner();
    stored.SetString("auth.access_token" + owner, *tokens.AccessToken);
    stored.SetString("auth.refresh_token" + owner, *tokens.RefreshToken);
    stored.SetString("auth.access_token_expired_at" + owner, tokenEnds);
    stored.Save();
  }
  static constexpr const char* kLongAgo = "2001-01-01T00:00:00Z";
};

TEST_F(SceneFlowTest, WithoutAPlayerTheSignInScreenOpens) {
  Start();
  Pass(3);
  EXPECT_FALSE(MenuViewChanger::MainMenuReady());
  EXPECT_FALSE(Has("start"));
  EXPECT_EQ(errors, std::vector<std::string>());
}
// Walks from the main menu through two of its screens in one run, so each screen is also opened
// over the one before it.
TEST_F(SceneFlowTest, ASignedInPlayerComesToTheMainMenu) {
  SignIn();
  Start();
  Pass(5);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
  Save("menu");
  EXPECT_FALSE(Has("start"));
  ClickText("Hangar");
  Pass(2);
  Save("menu-hangar");
  EXPECT_EQ(Text("info/name"), "Thunderhead") << "the one that stands in the main menu";
  ClickText("Store");
  Pass(2);
  Save("menu-store");
  EXPECT_TRUE(Has("legendary/available"));
}
TEST_F(SceneFlowTest, AWindowReadsTheNextScreensAhead) {
  eng::the<eng::Workers>().threads = 1;
  SignIn();
  Start();
  Pass(5);
  // The only check is that no error was collected while the scene started with a worker thread.
  EXPECT_EQ(errors, std::vector<std::string>());
}
// Covers both ways in, with an expired and with a valid access token. A lost answer must not be
// taken for a refusal: the tokens are kept, and one click on "Try again" leads to the main menu.
TEST_F(SceneFlowTest, AStartWithoutAnAnswerKeepsThePlayerSignedIn) {
  for (const char* tokenEnds : {kLongAgo, "2999-01-01T00:00:00Z"}) {
    WasSignedIn(tokenEnds);
    backend.losses = 1;
    Start();
    Pass(1.5);
    Save("start-failed");
    EXPECT_TRUE(Sees("Network problems"));
    backend.losses = 0;
    ClickText("Try again");
    EXPECT_FALSE(Sees("Network problems")) << "in a toast as well";
    Pass(3);
    EXPECT_TRUE(MenuViewChanger::MainMenuReady());
    // Ends the round without a player, so the next one starts from the tokens that it stores
    // itself.
    Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  }
}
// Nothing is clicked here. After 10 seconds of lost answers the line returns, and the start has to
// try again by itself within the next 25.
TEST_F(SceneFlowTest, AStartGoesOnByItselfOnceTheLineIsBack) {
  for (const char* tokenEnds : {kLongAgo, "2999-01-01T00:00:00Z"}) {
    WasSignedIn(tokenEnds);
    backend.losses = 1;
    Start();
    Pass(10);
    EXPECT_TRUE(Sees("Network problems"));
    backend.losses = 0;
    Pass(25);
    EXPECT_TRUE(MenuViewChanger::MainMenuReady()) << tokenEnds;
    Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  }
}
TEST_F(SceneFlowTest, APlayerSignedOutSinceTheLastTimeSignsInAgain) {
  WasSignedIn();
  // The tokens in the preferences still look valid, and only the backend knows that the session
  // has ended. The start therefore has to take its refusal as a reason to show the sign-in screen.
  backend.Accounts().LogOut(backend.TheWorld(), Api::LogoutCause::EnterFromAnotherDevice, "");
  Start();
  Pass(4);
  EXPECT_TRUE(Sees("This device"));
}
TEST_F(SceneFlowTest, AnAccessTokenThatTheBackendHasForgottenIsReplaced) {
  WasSignedIn();
  Common::PlayerPrefsStorageImpl stored;
  // Only the access token is spoilt. Its stored expiry date still lies far ahead, so the client
  // learns of the trouble from the backend alone, and the untouched refresh token is what gets it
  // a new one.
  stored.SetString("auth.access_token@" + Client::HttpGameClientProvider::GetApiOwner(), "forgotten");
  Start();
  Pass(8);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
}
TEST_F(SceneFlowTest, ASilentBackendIsToldAndCanBeAskedAgain) {
  const double usual = backend.slowest;
  for (const char* tokenEnds : {kLongAgo, "2999-01-01T00:00:00Z"}) {  // no new token comes, or no account
    SCOPED_TRACE(tokenEnds);
    WasSignedIn(tokenEnds);
    // Answers are now delayed far beyond the length of the test, which differs from losing them:
    // no request fails, so the offer to try again has to come from the waiting time.
    backend.slowest = 1e6;
    Start();
    EXPECT_TRUE(Has("start-loader"));
    EXPECT_FALSE(Sees("Try again"));
    Pass(11);
    Save("start-silent");
    EXPECT_TRUE(Has("start-loader")) << "an answer can still come";
    ClickText("Try again");
    EXPECT_FALSE(Sees("Try again"));
    Pass(11);
    EXPECT_FALSE(MenuViewChanger::MainMenuReady());
    // With kLongAgo the start still hangs on the token request made during the silence, so a quick
    // backend doesn't help it. With the later date the click asks for the account anew, and that
    // answer arrives in time.
    backend.slowest = usual;
    ClickText("Try again");
    Pass(4);
    EXPECT_EQ(MenuViewChanger::MainMenuReady(), tokenEnds != kLongAgo) << "a token is asked for only once";
    Client::Game::Get<Client::AuthorizationSystem>()->Logout();
  }
}
TEST_F(SceneFlowTest, TheMainMenuOpensWithAnAccountAlsoAfterSigningIn) {
  Start();
  ClickText("This device");
  // Answers get lost only once the sign-in has succeeded. Any earlier and the sign-in itself would
  // fail, not the loading of the regions that is tested here.
  while (!Client::Game::Get<Client::AuthorizationSystem>()->Authorized())
    Pass(0.02);
  backend.losses = 1;
  Pass(1);
  Save("regions-failed");
  EXPECT_TRUE(Sees("Choose a region"));
  backend.losses = 0;
  ClickText("Try again");
  Pass(2);
  Click("regions/region");
  Pass(5);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
  EXPECT_NE(Text("nickname"), "none");
}
TEST_F(SceneFlowTest, AFaultyFirstScreenIsToldAndCanBeTriedAgain) {
  // This is well-formed and loads, but holds no component that could act as a frame. The message
  // has to name the file and the reason.
  const std::string broken = "<screen client='yes'><text text='no frame'/></screen>";
  write("menu/sign-in.xml", broken);
  Start();
  Save("start-faulty");
  EXPECT_TRUE(Sees("menu/sign-in.xml is no frame: none of its components derives from FrameViewBase"));
  EXPECT_TRUE(Sees("Try again"));
}
// Signs the player out at the backend in three situations and expects the same end in each: the
// menu scene, the sign-in screen, the reason in words and no window left open.
TEST_F(SceneFlowTest, APlayerSignedOutElsewhereIsToldAndComesToTheSignInScreen) {
  struct Case {
    const char* where;
    std::function<void()> go;
  };
  const auto openMatch = [] {
    MenuViewChanger::Current().OpenMatch(
        {.Connections = std::vector<Api::Text>{"kcp://127.0.0.1:9"}, .PlayerId = "marlow"});
  };
  // The second case lets 4 seconds pass so that the match is there before the sign-out. The third
  // gives it no time, so the sign-out meets a scene change under way.
  const Case cases[] = {{"in a window", [] { Ask("Really?", {"Yes", "No"}).forget(); }},
                        {"in a match", [&] { openMatch(), Pass(4); }},
                        {"while a match loads", openMatch}};
  for (const auto& [where, go] : cases) {
    SCOPED_TRACE(where);
    SignIn();
    Start();
    Pass(5);
    ASSERT_TRUE(MenuViewChanger::MainMenuReady());
    go();
    backend.Accounts().LogOut(backend.TheWorld(), Api::LogoutCause::EnterFromAnotherDevice, "");
    // Looks at every frame, since a question that came and went in between would be missed by a
    // single look at the end.
    for (int frames = 0; frames < 200; ++frames, Step())
      ASSERT_FALSE(Has("Retry")) << "a question about a match that one has left";
    Save(std::string("signed-out ") + where);
    EXPECT_EQ(engine.sceneName(), "1_Menu");
    EXPECT_TRUE(Sees("This device"));
    EXPECT_TRUE(Sees("Signed out\nYou have signed in on another device"));
    EXPECT_FALSE(engine.first<ModalWindow>());
    Pass(5);
  }
}
TEST_F(SceneFlowTest, TheGameCanEndOnAnyScreen) {
  SignIn();
  auto& world = backend.TheWorld();
  // The match is searched for, opened and ended before the menu scene starts, so the start itself
  // has to find the result and show it. Position 4 counts as a defeat.
  world.MatchmakingSearch({.TankId = "tank-2", .Type = "fast_match", .NetworkVersion = 15});
  while (backend.matches.orders.empty())
    Pass(1);
  world.MatchOpened(backend.matches.orders[0].id, {"kcp://127.0.0.1:9"});
  world.MatchEnded(backend.matches.orders[0].id, {.Position = 4});
  Start();
  Pass(5);
  EXPECT_TRUE(Sees("DEFEAT"));
}  // what is wrong shows when the engine goes
TEST_F(SceneFlowTest, APlayerSignedOutWhileTheMenuStartsStaysAtTheSignInScreen) {
  SignIn();
  // Longer than the 15 seconds that pass below, so the main menu is still waiting when the sign-in
  // screen is opened and must not push it aside later.
  backend.slowest = 60;  // what the main menu waits for
  Start();
  MenuViewChanger::Current().OpenAuthorizationView();
  Pass(15);
  EXPECT_FALSE(MenuViewChanger::MainMenuReady());
  EXPECT_TRUE(Sees("This device"));
}
TEST_F(SceneFlowTest, LinksOpenTheScreensThatTheyMay) {
  auto& application = eng::the<eng::ApplicationServices>();
  // Has to be set before Start(): this is the link the program was launched with, and it is
  // followed once the menu is up.
  application.startAddress = "quarnel://app/store/";
  SignIn();
  Start();
  Pass(5);
  EXPECT_EQ(Text("title"), "Store");
  // The order of the rows matters, because a link that is refused leaves the title of the row
  // before. After "Profile", for instance, matchmaking without a kind of battle changes nothing,
  // while base_capture brings "Base siege".
  const std::pair<const char*, const char*> cases[] = {
      // each opens over the one before, or nothing happens
      {"quarnel://app/hangar/stars", "Hangar"},
      {"/profile/anna/more", "Profile"},
      {"quarnel://app/profile", "Profile"},
      {"quarnel://app/matchmaking", "Profile"},
      {"matchmaking/../../scenes/GameScene", "Profile"},  // a kind of battle that nobody knows
      {"matchmaking/base_capture/more", "Base siege"},
      {"quarnel://app/regions", "Base siege"},
      {"quarnel://wallet", "Base siege"},  // that is a host
      {"quarnel://app//", "Base siege"},
      {"wallet?sound.volume=0.5", "Wallet"}};
  for (const auto& [link, title] : cases) {
    application.linkOpened(link);
    Pass(2);
    EXPECT_EQ(Text("title"), title) << link;
  }
  // The setting came with the last link and holds until another link arrives without it, which
  // brings the volume back to 1.
  EXPECT_EQ(GlobalSettings::Instance().SoundVolume(), 0.5f);
  application.linkOpened("wallet");
  Pass(1);
  EXPECT_EQ(GlobalSettings::Instance().SoundVolume(), 1) << "it was never stored";
}
// The first start fails while the link is still waiting to be followed. It has to be kept for the
// second attempt and not be used up by the first.
TEST_F(SceneFlowTest, ALinkToABattleOutlastsABadStart) {
  eng::the<eng::ApplicationServices>().startAddress = "quarnel://app/matchmaking/base_capture";
  WasSignedIn();
  backend.losses = 1;
  Start();
  Pass(1.5);
  backend.losses = 0;
  ClickText("Try again");
  Pass(8);
  EXPECT_EQ(Text("title"), "Base siege");
}
TEST_F(SceneFlowTest, ALinkLeadsOutOfAMatchThatIsStillLoading) {
  SignIn();
  Start();
  Pass(5);
  MenuViewChanger::Current().OpenMatch({.Connections = std::vector<Api::Text>{"kcp://127.0.0.1:9"}});
  // Follows OpenMatch without any time passing, so the link arrives before the match scene has
  // been loaded and has to win over it.
  eng::the<eng::ApplicationServices>().linkOpened("quarnel://app/store");
  Pass(8);
  EXPECT_EQ(engine.sceneName(), "1_Menu");
  EXPECT_EQ(Text("title"), "Store");
}
TEST_F(SceneFlowTest, APanelOfTheTopBarGoesWithIt) {
  SignIn();
  Start();
  Pass(5);
  for (const auto& [button, content] : {std::pair("sounds", "All sounds"), {"menu", "Leaderboards"}}) {
    Click(button);
    Pass(0.5);
    EXPECT_TRUE(Sees(content));
    // Opens another frame while the panel is still showing. After going back the panel must be
    // closed, not merely hidden along with the bar.
    eng::the<eng::ApplicationServices>().linkOpened("options");
    Pass(1);
    FrameOpener::Current().GoBack();
    Pass(1);
    EXPECT_FALSE(Sees(content));
  }
}
TEST_F(SceneFlowTest, AnyNameIsShownAsItIsTypedAndLeavesTheTopBarItsRoom) {
  // The first name would turn red and lose its tag if the label read markup. The second is made of
  // forty wide letters to crowd the bar.
  const std::string names[] = {"<color=red>x", std::string(40, 'W')};
  SignIn();
  for (const std::string& name : names) {
    backend.TheWorld().account.User.Nickname = name;
    Start();
    Pass(4);
    Click("wallet");
    Pass(1);
    Save("name " + std::to_string(name.size()));
    EXPECT_EQ(Text("nickname"), name);
    EXPECT_EQ(Text("title"), "Wallet");
    Click("help");  // not pushed out of the bar
    Pass(1);
    EXPECT_TRUE(Sees("OK"));
    // Closes the help window, which would otherwise still be open when the next name's turn comes.
    Press(eng::Key::Escape);
  }
}
TEST_F(SceneFlowTest, APlayerWithoutATankIsLedToTheStore) {
  backend.TheWorld().account.Tanks.clear();
  SignIn();
  Start();
  Pass(3);
  Save("menu-empty");
  EXPECT_TRUE(Has("hero/lock")) << "there is nothing to play with";
  ClickText("Go to store");
  Pass(1);
  EXPECT_EQ(Text("title"), "Store");
}
TEST_F(SceneFlowTest, NobodyIsOfferedATankBeforeTheOwnOnesAreKnown) {
  // Only this request goes unanswered, the others get through. An unknown list of tanks must not
  // be treated as an empty one, which would send the player to the store, so the main menu has to
  // wait.
  backend.lost = "GetMeTanks";
  SignIn();
  Start();
  Pass(4);
  EXPECT_FALSE(MenuViewChanger::MainMenuReady());
  EXPECT_TRUE(Sees("Try again"));
  backend.lost.clear();
  // Nobody clicks "Try again"; the list is asked for again without it.
  Pass(12);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
}
TEST_F(SceneFlowTest, APriceListThatFailsKeepsNobodyOut) {
  // Unlike the list of tanks, the prices don't hold up the start. Only the prize that depends on
  // them is left out, and it appears after a later attempt succeeds.
  backend.lost = "ClientGetStars";
  SignIn();
  Start();
  Pass(5);
  ASSERT_TRUE(MenuViewChanger::MainMenuReady());
  ClickText("Treasure race");
  Pass(1.5);
  Save("no-prices");
  EXPECT_FALSE(Has("stakes/prize")) << "nobody knows the commission yet";
  backend.lost.clear();
  Pass(30);
  EXPECT_TRUE(Has("stakes/prize"));
}
TEST_F(SceneFlowTest, AMatchThatCannotBeOpenedLeavesTheMenu) {
  SignIn();
  Start();
  Pass(3);
  // Written after the menu has started, so only the match scene is affected. Its unknown component
  // makes loading fail, and the menu has to stay usable with the fault reported.
  write("scenes/GameScene.xml", "<object><NoSuchThing/></object>");
  MenuViewChanger::Current().OpenMatch({.Connections = std::vector<Api::Text>{"kcp://127.0.0.1:9"}});
  Pass(2.5);
  EXPECT_TRUE(Sees("The battle can't be opened"));
  EXPECT_FALSE(errors.empty());
  ClickText("Store");  // the loader has gone
  Pass(1);
  EXPECT_EQ(Text("title"), "Store");
}
TEST_F(SceneFlowTest, TheTopBarLeadsToTheWallet) {
  // The amount is cut to two places, not rounded: 119.996 shows as 119.99, where rounding would
  // give 120.00.
  backend.TheWorld().account.User.Gold = *eng::Decimal::parse("119.996");
  SignIn();
  Start();
  Pass(5);
  EXPECT_EQ(Text("wallet/amount"), "119.99") << "120 ZELT can't be paid";
  Click("wallet");
  Pass(2);
  Save("wallet");
  EXPECT_EQ(Text("title"), "Wallet");
  EXPECT_TRUE(Sees("Copy address"));
}
TEST_F(SceneFlowTest, AGuestWithoutTheMapIsToldItsNameAndLeaves) {
  // Set before the scene loads, as it takes the place of the menu in telling the match who plays
  // and where to connect.
  eng::the<DirectStart>() = {"ben", {"kcp://127.0.0.1:9"}};
  engine.changeScene("scenes/GameScene.xml").forget();
  Pass(0.5);
  EXPECT_TRUE(Has("options"));
  EXPECT_FALSE(Has("back")) << "there is no menu to go back to";
  // Called by hand, so the message can be tested without a server that names an unknown map.
  eng::the<GameServer::TileMapManager>().onMapMissing("Moon");
  Pass(0.5);
  Save("no-map");
  EXPECT_TRUE(Sees("This game has no map \"Moon\". It may be too old."));
  ClickText("Quit");
  Pass(0.5);
  EXPECT_TRUE(eng::the<eng::ApplicationServices>().quits);
}
// The notice needs both things: the player has left the result and the room is completed. Leaving
// alone shows nothing, and the next Ready takes the notice away again.
TEST_F(SceneFlowTest, AGuestWhoHasSeenTheResultIsToldThatTheNextMatchComes) {
  eng::the<DirectStart>() = {"ben", {"kcp://127.0.0.1:9"}};
  engine.changeScene("scenes/GameScene.xml").forget();
  Pass(0.5);
  const auto& events = eng::the<Match::RpcClientPubSub>().Pubsub;
  events(Match::MatchStateChangedEvent::Ready);
  Pass(2);
  engine.first<FinishMatchView>()->OnQuit();
  Pass(2);
  EXPECT_FALSE(Sees("Waiting for the next match")) << "the others still play";
  events(Match::MatchStateChangedEvent::RoomCompleted);
  Pass(2);
  Save("next-match");
  EXPECT_TRUE(Sees("Waiting for the next match"));
  events(Match::MatchStateChangedEvent::Ready);
  Pass(2);
  EXPECT_FALSE(Sees("Waiting for the next match"));
}
TEST_F(SceneFlowTest, TwoWaysOutOfAMatchLoadTheMenuOnce) {  // the banner's button, and the end of the room
  engine.changeScene("scenes/MatchClient.xml").forget();
  Pass(0.1);
  // This way out waits 2 seconds before it loads the menu. The second call comes after 1.5 and
  // doesn't wait, so the first one's delay runs out when the menu is already on its way or there.
  GameManager::Instance().LoadMenuSceneAsync(eng::delay(2)).forget();
  Pass(1.5);
  GameManager::Instance().LoadMenuSceneAsync().forget();
  while (!engine.first<MenuViewChanger>())
    Pass(0.02);
  // A reference to a scene object becomes empty when the object is destroyed. If the delayed call
  // loaded the menu again within the 5 seconds, this changer would be replaced and the check below
  // would fail.
  const eng::Ref<MenuViewChanger> first = engine.first<MenuViewChanger>();
  Pass(5);
  EXPECT_TRUE(first);
}
}  // namespace
}  // namespace Quarnel::Menu
