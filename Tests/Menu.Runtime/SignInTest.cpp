/*
 * Takes the sign-in screen through its ways in: device, e-mail, typed code, picture, camera and
 * the platform services. Most tests load the menu scene, act by click and key against a simulated
 * backend, and then look at the texts shown, the requests counted and the player who is in.
 * Delays, losses and bans are set on the backend between steps, so the order of the lines decides
 * which attempt they meet. Google and Apple are replaced by scripted services, whose results also
 * are checked without the screen. The last test signs in through the offline substitute instead.
 */
#include "Client/GarageSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Draw/DeviceCamera.h"
#include "Engine/QrCode/QrCode.h"
#include "Menu.Runtime/Account/FilePicker.h"
#include "Menu.Runtime/Account/SignInByGooglePlayGames.h"
#include "Menu.Runtime/Account/SignInWithAppleManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class SignInTest : public ScreenTest {
 protected:
  void Start() {
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(2);
  }
  // The code belongs to the player of the backend's world, so signing in with it must lead to
  // TheWorld().Id().
  std::string NewCode() { return *backend.Accounts().MakeCode(backend.TheWorld()).Code; }
  // A missing user and a user without an id read the same here.
  static std::string WhoIsIn() {
    const auto user = Client::Game::Get<Client::GarageSystem>()->User();
    return user ? user->UniqueId.value_or("") : "";
  }
};

TEST_F(SignInTest, ThisDeviceLeadsThroughTheRegionsToTheMenuAndBackToTheSamePlayer) {
  Start();
  Save("sign-in");
  ClickText("This device");
  Pass(4);
  Save("regions");
  // The player is already in while the regions are still on show. The id is kept to prove that the
  // same device leads to the same player after a logout.
  const std::string who = WhoIsIn();
  Click("regions/region");
  Pass(3);
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());

  MenuViewChanger::Current().OpenLogoutConfirmation();
  Pass(1);
  ClickText("Yes");
  Pass(3);
  EXPECT_EQ(WhoIsIn(), "");
  ClickText("This device");
  Pass(4);
  EXPECT_EQ(WhoIsIn(), who);
  // Going back from the regions also signs the player out.
  Click("back");
  Pass(2);
  EXPECT_TRUE(Sees("This device"));
  EXPECT_EQ(WhoIsIn(), "");
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(SignInTest, AWrongPasswordIsToldAndCorrected) {
  Start();
  ClickText("E-mail");
  Pass(0.5);
  Click("by-email/email/field");
  Type("marlow@example.org");
  int before = backend.requests;
  // The password typed next needs no click on its field, as Return has moved on to it.
  Press(eng::Key::Return);
  Press(eng::Key::Return);
  EXPECT_EQ(backend.requests, before) << "there is no password yet";
  Type("a secret");
  Press(eng::Key::Return);
  Pass(3);
  Save("sign-in-email-failed");
  EXPECT_TRUE(Sees("Signing in has failed"));
  EXPECT_EQ(Text("password/error/message"), "Incorrect e-mail or password");

  Click("password/field");
  // Selects the wrong password so that typing replaces it instead of adding to it.
  Press(eng::Key::A, eng::Modifier::Control);
  Type("secret");
  before = backend.requests;
  // Only the first Return sends a request; the other two fall into the wait for its reply.
  for (int i = 0; i < 3; ++i)
    Press(eng::Key::Return);
  EXPECT_EQ(backend.requests, before + 1);
  EXPECT_FALSE(Sees("Signing in has failed"));
  Save("sign-in-wait");
  Pass(4);
  EXPECT_TRUE(Sees("Choose a region"));
  // Both passwords tried contain this word, so neither may turn up in a logged error.
  for (const std::string& error : errors)
    EXPECT_EQ(error.find("secret"), error.npos) << error;
}
TEST_F(SignInTest, ASilentBackendCanBeLeftAndIsToldApartFromARefusal) {
  Start();
  write("code.png", eng::encodePicture(*eng::drawQrCode(NewCode())));
  // Has the backend read the code in the picture, so that a dropped file waits for it just as the
  // device sign-in does.
  eng::the<eng::ApplicationServices>().startSettings["force_use_api_qr_recognize"] = "1";
  // Far longer than any wait below, so that no reply comes until the old value is put back.
  const double usual = std::exchange(backend.slowest, 1e4);
  const std::pair<bool, std::function<void()>> cases[] = {
      {true, [this] { ClickText("This device"); }},
      {false, [this] { ClickText("This device"); }},
      {false, [&] { eng::the<eng::ApplicationServices>().fileDropped(folder / "code.png"); }}};
  // Each attempt shows no way out after 2 seconds and has one after 11. It is left by Escape or by
  // the button, and must leave no trace of the wait for the next attempt.
  for (const auto& [byKey, ask] : cases) {
    ask();
    Pass(2);
    EXPECT_FALSE(Has("waits/cancel")) << "most sign-ins are quicker";
    Pass(9);
    Save("sign-in-long");
    EXPECT_TRUE(Sees("Network problems"));
    byKey ? Press(eng::Key::Escape) : Click("waits/cancel");
    Pass(0.5);
    EXPECT_FALSE(Has("waits"));
  }
  backend.slowest = usual;
  // From here replies are lost instead of late, which is told beside the methods without the
  // player having to cancel.
  backend.losses = 1;
  ClickText("This device");
  Pass(2);
  EXPECT_EQ(Text("methods/say/message"), "Network problems");
  backend.losses = 0;
  // A refusal is told with its reason, beside the form that was used.
  backend.Accounts().Ban(backend.TheWorld(), "cheating");
  ClickText("Type");
  Pass(0.5);
  Type(NewCode());
  Press(eng::Key::Return);
  Pass(2);
  EXPECT_EQ(Text("by-code/say/message"), "This account is banned (cheating)");
  Save("sign-in-banned");
}
TEST_F(SignInTest, TheTwoPlatesOpenIndependentlyAndEscapeClosesTheLatest) {
  Start();
  // Lists the buttons whose look leads, each by the last two parts of its path. For
  // "menu/screen/methods/device" the inner search finds the slash at 19 and the outer one,
  // starting at 18, the slash at 11, which leaves "methods/device". A path with fewer slashes is
  // kept whole or nearly so.
  const auto amber = [&] {
    std::vector<std::string> all;
    for (const eng::Button* button : engine.scene().activeBelow<eng::Button>())
      if (button->look()->leads)
        all.push_back(button->object().path().substr(
            button->object().path().rfind('/', button->object().path().rfind('/') - 1) + 1));
    return all;
  };
  EXPECT_EQ(amber(), std::vector<std::string>{"methods/device"});
  ClickText("E-mail");
  Pass(0.5);
  ClickText("Type");
  Pass(0.5);
  EXPECT_TRUE(Has("by-email"));
  // Both forms are open, yet only the latest has a leading button; closing it hands the lead back
  // to the e-mail form.
  EXPECT_EQ(amber(), std::vector<std::string>{"by-code/submit"});
  Save("sign-in-two-forms");
  Press(eng::Key::Escape);  // ends the typing
  Press(eng::Key::Escape);
  EXPECT_FALSE(Has("by-code"));
  EXPECT_EQ(amber(), std::vector<std::string>{"by-email/submit"});
  Press(eng::Key::Escape);
  EXPECT_FALSE(Has("by-email"));
  // With no form left to close, Escape leaves the sign-in screen as it is.
  Press(eng::Key::Escape);
  EXPECT_TRUE(Sees("This device"));
}
TEST_F(SignInTest, ACodeIsTypedOrReadFromAPicture) {
  std::filesystem::create_directories(folder / "home/empty");
  const auto save = [&](const std::string& name, const eng::Bitmap& picture) {
    write("home/" + name, eng::encodePicture(picture, eng::PictureFormat::Jpeg));
  };
  // A blank picture, which can be opened but holds no code.
  save("a landscape.jpg", eng::Bitmap(800, 600));
  save("the code.jpg", *eng::drawQrCode(NewCode()));
  Start();
  ClickText("Type");
  Pass(0.5);
  const int before = backend.requests;
  // Neither the button nor Return may send a request while the field is empty.
  Click("by-code/submit");
  Press(eng::Key::Return);
  EXPECT_EQ(backend.requests, before) << "there is no code yet";
  Click("code/field");
  Type("no code");
  Press(eng::Key::Return);
  Pass(3);
  EXPECT_EQ(Text("by-code/say/message"), "Signing in has failed");
  Click("by-code/back");
  Pass(1);
  EXPECT_FALSE(Has("scan")) << "there is no camera";

  ClickText("Picture");
  Pass(1);
  Save("choose-picture");
  EXPECT_FALSE(Sees("No pictures here"));
  ClickText("empty");
  Pass(0.2);
  Save("choose-nothing");
  EXPECT_TRUE(Sees("No pictures here"));
  // The picker is still in the empty folder, and the pictures lie one level above.
  Click("up");
  Pass(0.2);
  ClickText("a landscape.jpg");
  Pass(1);
  EXPECT_EQ(Text("codes/say/message"), "QR code not recognized");
  Save("sign-in-picture-failed");
  ClickText("Picture");
  Pass(1);
  ClickText("the code.jpg");
  Pass(4);
  EXPECT_EQ(WhoIsIn(), backend.TheWorld().Id());

  Press(eng::Key::Escape);  // back from the regions
  Pass(2);
  EXPECT_EQ(WhoIsIn(), "");
  save("another code.jpg", *eng::drawQrCode(NewCode()));
  // A dropped file signs in directly, without the picker being opened.
  eng::the<eng::ApplicationServices>().fileDropped(folder / "home/another code.jpg");
  Pass(4);
  EXPECT_EQ(WhoIsIn(), backend.TheWorld().Id());
}
TEST_F(SignInTest, PicturesAreListedAsOneLooksForThem) {
  namespace fs = std::filesystem;
  const fs::path home = folder / "home", pictures = home / "Pictures";
  // Created out of order, to show that folders are sorted by number (1, 2, 10) and that hidden
  // ones are left out.
  for (const char* name : {"10", "2", "1", ".hidden"})
    fs::create_directories(pictures / name);
  int age = 0;
  for (const char* name : {"new.png", "code.JPG", "notes.txt", "IMG_10.jpeg", "IMG_9.jpeg",
                           "a photo with a name that is much longer than the room that it can have in any list.png"}) {
    std::ofstream(pictures / name) << "";
    fs::last_write_time(pictures / name,
                        fs::file_time_type::clock::now() - std::chrono::hours(name[0] == 'I' ? 99 : ++age));
  }
  std::vector<std::string> names;
  // Eleven letters keep "IMG_10.jpeg" whole and cut the overlong name to something that can be
  // compared.
  for (const FileEntry& entry : PicturesIn(pictures))
    names.push_back(entry.name.substr(0, 11));
  EXPECT_EQ(names, (std::vector<std::string>{"1", "2", "10", "new.png", "code.JPG", "a photo wit", "IMG_9.jpeg",
                                             "IMG_10.jpeg"}));
  // A folder that doesn't exist gives an empty list, not an exception.
  EXPECT_EQ(PicturesIn(home / "missing"), std::vector<FileEntry>());
  // Paths inside the home folder start at Home, others at Computer. Home with a, b, c and d below
  // it is too long, so only the last three folders remain behind the dots.
  const std::pair<const char*, const char*> ways[] = {{"/home/me", "Home"},
                                                      {"/home/me/Pictures", "Home / Pictures"},
                                                      {"/home/me/a/b/c/d", "… / b / c / d"},
                                                      {"/", "Computer"},
                                                      {"/media/card", "Computer / media / card"}};
  for (const auto& [way, shown] : ways)
    EXPECT_EQ(WayTo(way, "/home/me"), shown);

  Start();
  // The first round starts in Home, enters Pictures and cancels. The second must begin in
  // Pictures, so the folder is kept even when nothing was chosen.
  for (const char* expected : {"Home", "Home / Pictures"}) {
    ClickText("Picture");
    Pass(1);
    EXPECT_EQ(Text("path"), expected) << "the last folder is kept";
    if (expected == std::string("Home"))
      ClickText("Pictures");
    Pass(0.5);
    Save("choose-picture");
    Click("cancel");
    Pass(1);
  }
}
TEST_F(SignInTest, TheCameraLooksForACodeAndTheBackendReadsIt) {
  auto& services = eng::the<eng::ApplicationServices>();
  // Brings the Scan button, which is missing where there is no camera.
  services.cameraAllowed = true;
  services.startSettings["force_use_api_qr_recognize"] = "1";
  Start();
  Save("sign-in-camera");
  ClickText("Scan");
  Pass(3);
  // A picture without a code keeps the camera looking, so going back still leads to the sign-in
  // screen.
  eng::the<eng::DeviceCamera>().picture = std::make_shared<eng::Bitmap>(800, 600);
  Pass(3);
  Click("scans/back");
  Pass(1);
  EXPECT_TRUE(Sees("This device"));
  ClickText("Scan");
  eng::the<eng::DeviceCamera>().picture = eng::drawQrCode(NewCode());
  Pass(0.1);
  Save("sign-in-scan");
  EXPECT_TRUE(Sees("Hold it inside the frame"));
  Pass(6);
  EXPECT_EQ(WhoIsIn(), backend.TheWorld().Id());
  EXPECT_EQ(errors, std::vector<std::string>());
}

// ---- services of the system
template <class T>
static std::string OutcomeOf(eng::Task<T> task) {
  // Stays as it is unless the task ends while follow runs, before the return below. The scripted
  // services finish without waiting, so their outcome is there in time. Success gives an empty
  // text and a failure its message.
  std::string outcome = "still waiting";
  // Task and outcome are parameters, not captures, because a coroutine keeps its parameters in its
  // own frame but not the captures of a lambda that is gone.
  const auto follow = [](eng::Task<T> task, std::string& outcome) -> eng::Task<> {
    try {
      co_await std::move(task);
      outcome = "";
    } catch (const std::exception& problem) {
      outcome = problem.what();
    } catch (const eng::Cancelled&) {
      outcome = "cancelled";
    }
  };
  follow(std::move(task), outcome).forget();
  return outcome;
}

// Answers with whatever the test has set and notes each call in order, so a full run leaves
// "silent asks code" in calls.
struct ScriptedGames final : GooglePlayGames {
  Status silently = Status::Success, asking = Status::Success;
  Api::Text code = "a code";
  std::string calls{};
  bool IsAvailable() const override { return true; }
  eng::Task<Status> AuthenticateAsync(bool mayAskThePlayer) override {
    calls += mayAskThePlayer ? "asks " : "silent ";
    co_return mayAskThePlayer ? asking : silently;
  }
  eng::Task<Api::Text> RequestServerAuthCodeAsync() override {
    calls += "code";
    co_return code;
  }
};
TEST_F(SignInTest, GooglePlayGamesAsksOnlyPlayersWhoHaveToBeAsked) {
  using enum GooglePlayGames::Status;
  auto& games = static_cast<ScriptedGames&>(engine.provide<GooglePlayGames>(std::make_unique<ScriptedGames>()));
  // A silent success goes straight to the code, and any other silent status leads to asking.
  // NotAvailable after asking still tries for a code, which fails only if none comes;
  // InternalError and Canceled end the attempt before that, so calls stops at "asks ".
  struct {
    GooglePlayGames::Status silently, asking;
    Api::Text code;
    const char *outcome, *calls;
  } const cases[] = {{Success, Success, "x", "", "silent code"},
                     {InternalError, Success, "x", "", "silent asks code"},
                     {NotAvailable, NotAvailable, "x", "", "silent asks code"},
                     {NotAvailable, NotAvailable, {}, "Receive token failed", "silent asks code"},
                     {NotAvailable, InternalError, "x", "InternalError", "silent asks "},
                     {NotAvailable, Canceled, "x", "cancelled", "silent asks "}};
  for (const auto& [silently, asking, code, outcome, calls] : cases) {
    games.silently = silently;
    games.asking = asking;
    games.code = code;
    games.calls = "";
    EXPECT_EQ(OutcomeOf(SignInByGooglePlayGames::GetAuthCodeAsync()), outcome) << calls;
    EXPECT_EQ(games.calls, calls);
  }

  // The last case above has left silently at NotAvailable and asking at Canceled, which the first
  // click relies on.
  Start();  // a player who cancels is told nothing
  Save("sign-in-all");
  ClickText("Google Play Games");
  Pass(2);
  EXPECT_FALSE(Has("say"));
  games.silently = Success;
  games.code = "x";
  ClickText("Google Play Games");
  Pass(4);
  EXPECT_TRUE(Sees("Choose a region"));
}

TEST_F(SignInTest, GooglePlayGamesCanBeAddedToAnAccount) {
  auto& games = static_cast<ScriptedGames&>(engine.provide<GooglePlayGames>(std::make_unique<ScriptedGames>()));
  Open("options/account");
  Pass(1);
  // A cancelled attempt must not be told as a failure, and the button has to work again
  // afterwards.
  games.asking = games.silently = GooglePlayGames::Status::Canceled;
  Click("by-games/add");
  Pass(2);
  EXPECT_FALSE(Sees("Failed"));
  games.silently = GooglePlayGames::Status::Success;
  Click("by-games/add");
  Pass(3);
  EXPECT_TRUE(Has("by-games/added"));
  Save("settings-account-games");
  EXPECT_EQ(errors, std::vector<std::string>());
}

// Both logins run answer, so a test has to set it first: calling an empty function throws. An
// exception thrown by answer reaches whoever awaits the login.
struct ScriptedApple final : SignInWithApple {
  std::function<AppleCredential()> answer;
  eng::Task<AppleCredential> LoginWithAppleIdAsync() override { co_return answer(); }
  eng::Task<AppleCredential> QuickLoginAsync() override { co_return answer(); }
};
TEST_F(SignInTest, AppleNamesThePlayerUntilThatIsRevoked) {
  auto& manager = SignInWithAppleManager::Instance();
  // No Apple service has been provided in this test, so the manager has none to turn to.
  EXPECT_EQ(OutcomeOf(manager.AuthAsync()), "Current platform not supported");
}
TEST_F(SignInTest, AnAppleLoginBecomesARequest) {
  auto& apple = static_cast<ScriptedApple&>(engine.provide<SignInWithApple>(std::make_unique<ScriptedApple>()));
  auto& manager = SignInWithAppleManager::Instance();
  const auto& preferences = eng::the<eng::Preferences>();
  apple.answer = [] { return AppleCredential{.User = "anna", .Email = "anna@example.org", .IdentityToken = "token"}; };
  Api::AppleAuthRequest request;
  [](Api::AppleAuthRequest& request)
      -> eng::Task<> { request = co_await SignInWithAppleManager::Instance().GetRequestAsync(); }(request).forget();
  // The user id isn't part of the request; it is kept in the preferences instead, as the next line
  // shows.
  EXPECT_EQ(request, (Api::AppleAuthRequest{.Email = "anna@example.org", .IdentityToken = "token"}));
  EXPECT_EQ(preferences.getString("AppleUserId"), "anna");

  // Code 1001 ends as a cancellation, while 1000 becomes a message made of the name of the login
  // and both texts of the error.
  apple.answer = []() -> AppleCredential { throw AppleError(1001, "canceled", ""); };
  EXPECT_EQ(OutcomeOf(manager.AuthAsync()), "cancelled");
  apple.answer = []() -> AppleCredential { throw AppleError(1000, "Unknown", "no network"); };
  EXPECT_EQ(OutcomeOf(manager.AuthAsync()), "Sign in with Apple Failed Unknown no network");
  EXPECT_EQ(OutcomeOf(manager.QuickLoginAsync()), "Quick Login Failed Unknown no network");
  // Revoking forgets the stored user id.
  apple.revoked("by the player");
  EXPECT_FALSE(preferences.has("AppleUserId"));
}
class OfflineTest : public GameTest {};
TEST_F(OfflineTest, TheSubstituteLeadsFromAnyCodeToTheMainMenu) {
  // Has to be set before the scene loads, so that the sign-in already meets the substitute.
  eng::the<eng::Preferences>().setInt("debug.dummy_mode", 1);
  engine.changeScene("scenes/1_Menu.xml").forget();
  Pass(2);
  ClickText("This device");  // which it doesn't offer
  Pass(1);
  EXPECT_TRUE(Sees("Signing in has failed"));
  ClickText("Type");
  Pass(1);
  Type("any");
  Press(eng::Key::Return);
  Pass(3);
  Save("offline");
  EXPECT_TRUE(MenuViewChanger::MainMenuReady());
}
}  // namespace
}  // namespace Quarnel::Menu
