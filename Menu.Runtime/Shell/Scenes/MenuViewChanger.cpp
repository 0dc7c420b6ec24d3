/*
 * Brings the player from sign-in to the main menu and opens the menu's screens. StartAsync() signs
 * in and waits for the garage, moving `_start` along, from which display() chooses the signs of
 * the start. The main menu goes onto the Tabbed stack; the sign-in and region screens go onto Root
 * once both stacks are cleared and `_starting` is cancelled. Whether a menu stands is kept on the
 * engine, so that others can wait for it while scenes change.
 */
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/UntilAnswered.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/Shared/SoundManager.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/RouteManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::AuthorizationSystem, Client::GarageSystem;

CLASS(MenuViewChanger, FrameOpener) {
  c.field("_matchModeViewTemplates", &Self::_matchModeViewTemplates);
  c.field("_matchModeGenericViewTemplate", &Self::_matchModeGenericViewTemplate);
  c.operation<&Self::InitMenuViewChanger>("InitMenuViewChanger");
  c.operation<&Self::OpenLogoutConfirmation>("OpenLogoutConfirmation");
}
CLASS(MenuStarter, eng::Component) { c.beside<MenuViewChanger>(); }

// Kept apart from MenuViewChanger, since it is also asked while no menu scene, and so no changer,
// exists.
struct StandingMenu {  // of this engine, whichever scene is there
  eng::Property<bool> ready;
};
bool MenuViewChanger::MainMenuReady() { return eng::the<StandingMenu>().ready(); }
bool MenuViewChanger::MayNotify() {
  // Asked first: Current() dereferences the changer it finds, and the flag is cleared when the
  // changer becomes inactive.
  if (!MainMenuReady() || GameManager::Instance().Changing() || ModalWindow::AnyOpen())
    return false;
  const auto frame = Current().Tabbed->ActiveFrame();
  return frame && frame->takesNotices;
}

void MenuStarter::started() {
  get<MenuViewChanger>()->InitMenuViewChanger();
  SoundManager::Instance().PlayMenuMusic();
  RouteManager::Instance();  // follows the link that has started the program
}
void MenuViewChanger::display() {
  eng::the<StandingMenu>().ready = bool(Tabbed->ActiveFrame());
  // The start is seen only while Root has no frame. Failed swaps the loader for the reason; asking
  // again is offered in TakesLong as well as in Failed.
  _startSign->setActive(!Root->ActiveFrame());
  _startLoader->setActive(_start() != Start::Failed);
  _startProblem->setActive(_start() == Start::Failed);
  _startAgain->setActive(_start() != Start::Waits);
}
void MenuViewChanger::becameInactive() {
  eng::the<StandingMenu>().ready = false;  // first: its followers may close a screen now
  FrameOpener::becameInactive();
}

// ---- the start
// The account with its tanks: without them the menu would offer to buy one. Prices may come later.
static bool IsAccountHere() { return Game::Get<GarageSystem>()->Loaded().kind == Client::LoadState::Here; }
static bool IsAccountHereOrFailed() {
  return IsAccountHere() || Game::Get<GarageSystem>()->Loaded().kind == Client::LoadState::Failed;
}

static eng::Task<> SignInAsync(std::shared_ptr<bool> signedIn) {
  *signedIn = co_await Game::Get<AuthorizationSystem>()->AuthorizeAsync();
}
eng::Task<> MenuViewChanger::StartAsync() {
  _start = Start::Waits;
  eng::Latest patience;
  patience = OfferToAskAgainAsync();
  try {
    // SignInAsync() returns no value, so it leaves its answer here. Each call holds its own share
    // of the flag, which thus outlives the lambda that passed it on.
    const auto signedIn = std::make_shared<bool>();
    co_await Client::UntilAnswered([signedIn] { return SignInAsync(signedIn); },
                                   [this](const std::exception_ptr& failure) { TellFailure(failure); });
    if (!*signedIn)
      co_return OpenAuthorizationView();
    auto& garage = *Game::Get<GarageSystem>();
    if (!IsAccountHere())
      garage.Refresh();
    // Ends on failure too, so that the reason can be told; the second wait below then lasts until
    // the account is here after all, and the main menu still opens.
    co_await eng::until(IsAccountHereOrFailed);
    if (!IsAccountHere())
      TellFailure(garage.Loaded().failure);
    co_await eng::until(IsAccountHere);  // the connection may come back by itself
    OpenMainMenuView();
  } catch (const std::exception& failure) {  // the player stays signed in
    eng::logError("The menu can't start: {}", failure.what());
    TellFailure(std::current_exception());
  }
}
eng::Task<> MenuViewChanger::OfferToAskAgainAsync() {
  co_await eng::realDelay(10);
  // Only a start that still waits is changed: if it failed after 4 s, the reason stays on the
  // screen when the 10 s are over.
  if (_start() == Start::Waits)
    _start = Start::TakesLong;
}
// Does not end StartAsync() by itself. The text is set before the state that makes it visible.
void MenuViewChanger::TellFailure(const std::exception_ptr& failure) {
  _startReason->text = DefaultExceptionHandlerManager::GetExceptionMessage(failure);
  _start = Start::Failed;
}
eng::Task<> MenuViewChanger::PrepareAsync() { co_await eng::within(10, eng::until(IsAccountHereOrFailed)); }

// ---- screens
void MenuViewChanger::SetBackground(BackgroundType type) {
  _backgroundGray->setActive(type == BackgroundType::Gray);
  _backgroundBlack->setActive(type == BackgroundType::Black);
}
void MenuViewChanger::OpenAlone(const std::string& file) {
  FrameViewBase& view = Make(file);  // before anything else goes
  _starting.cancel();                // it would open the main menu over this
  SetBackground(BackgroundType::Black);
  Root->DetachAll();
  Tabbed->DetachAll();
  Root->Push(view);
}
void MenuViewChanger::OpenAuthorizationView() {
  Game::Get<AuthorizationSystem>()->Logout();
  OpenAlone("menu/sign-in.xml");
}
void MenuViewChanger::OpenServerSelectionView() { OpenAlone("menu/regions.xml"); }
void MenuViewChanger::OpenMainMenuView() {
  FrameViewBase& view = Make("menu/main.xml");
  SetBackground(BackgroundType::Gray);
  Tabbed->DetachAll();
  Tabbed->Push(view);
  Uncover();
  eng::logInfo("The main menu stands");
}
// Without the account Root is cleared, because display() shows the sign of the start only when no
// frame stands there; then the whole start runs anew.
void MenuViewChanger::EnterMainMenu() {
  if (IsAccountHere())
    return OpenMainMenuView();
  SetBackground(BackgroundType::Gray);
  Root->DetachAll();
  InitMenuViewChanger();
}
FrameViewBase& MenuViewChanger::Open(const std::string& route) {
  // "matchmaking/training" loses its first 12 characters and "training" goes to ShowMatchMode(). A
  // plain "matchmaking" has no slash and is left to FrameOpener.
  constexpr std::string_view kind = "matchmaking/";
  return route.starts_with(kind) ? ShowMatchMode(route.substr(kind.size())) : FrameOpener::Open(route);
}
// Asking for the kind of battle that is already on top only uncovers it, so its frame keeps its
// state. Frames further down are not searched.
FrameViewBase& MenuViewChanger::ShowMatchMode(const std::string& matchType) {
  if (FrameViewBase* top = Tabbed->PeekFrame())
    if (const auto* mode = dynamic_cast<IMatchModeView*>(top); mode && mode->MatchType() == matchType) {
      Uncover();
      return *top;
    }
  std::string file = _matchModeGenericViewTemplate;
  // The "=" belongs to the comparison, so that "train" does not match "training=...". For
  // "training" the file begins after 9 characters. With several entries for one kind the last one
  // counts.
  for (const std::string& entry : _matchModeViewTemplates)
    if (entry.starts_with(matchType + "="))
      file = entry.substr(matchType.size() + 1);
  FrameViewBase& frame = Make(file);
  // Throws std::bad_cast if the template's frame is no IMatchModeView, before it gets onto the
  // stack.
  dynamic_cast<IMatchModeView&>(frame).SetMatchType(matchType);
  Push(frame);
  return frame;
}
eng::Task<> MenuViewChanger::AskAndLogOutAsync() {
  // Any other answer, also the empty one of a window that was closed, keeps the player signed in.
  if (co_await Ask("Are you sure you want to log out from your account?", {"Yes", "Cancel"}) == "Yes")
    OpenAuthorizationView();
}
void MenuViewChanger::OpenMatch(const Api::GameAddress& address) {
  auto& info = eng::the<Match::ClientConnectInfo>();
  // The connect info is shared by the whole engine: addresses of an earlier match must go, and all
  // must be filled in before the scene starts to load.
  info.Connections.clear();
  for (const std::string& connection : Api::Present(address.Connections))
    info.Connections.push_back(connection);
  info.PlayerId = address.PlayerId;
  info.WithoutSearch = false;
  GameManager::Instance().LoadGameSceneAsync().forget();
}
}  // namespace Quarnel::Menu
