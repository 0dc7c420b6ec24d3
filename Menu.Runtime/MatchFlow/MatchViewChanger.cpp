#include "Menu.Runtime/MatchFlow/MatchViewChanger.h"
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Focus.h"
#include "Match.Shared/RpcClientPubSub.h"
#include "Menu.Runtime/Match/Map/ClientMapRendererManager.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"
#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/ModalLoader.h"

namespace Quarnel::Menu {
using Client::Game, Client::MatchmakingSystem, Match::MatchStateChangedEvent;

CLASS(MatchViewChanger, FrameOpener) {}

static bool IsInGame() {
  const auto state = Game::Get<MatchmakingSystem>()->State();
  return state && state->State == Api::MatchSearchState::Game;
}

bool MatchViewChanger::HasResult() {
  const auto tank = eng::the<BattleDataModel>().LocalPlayer();
  return tank && tank->TankStatus().onCompleted();
}

void MatchViewChanger::started() {
  if (IsGuest())
    ModalLoader::Instance().ShowAtOnce();  // others have seen it since the menu
  auto& scene = eng::Engine::current().scene();
  const eng::Ref<MatchTopBarView> topBar = scene.allBelow<MatchTopBarView>().at(0);
  topBar->OnOpenSettings = [this] { OpenSettingsView(); };
  topBar->OnBack = [this] { Back(); };
  _existingTopBar = topBar;
  _finishMatchView = scene.allBelow<FinishMatchView>().at(0);
  whileAlive().on(_finishMatchView->OnQuit, [this] {
    if (!IsGuest())
      return Leave(Why::IsOver);
    _finishMatchView->Hide();
    _hasSeenResult = true;
  });
  whileAlive().on([this] { return _hasSeenResult() && _isOver(); },  // until then a lost player watches the others
                  [](bool waits) {
                    if (!waits)
                      return;
                    ModalLoader::Instance().ShowAsync().forget();
                    ModalLoader::Instance().SetMessage("Waiting for the next match");
                  });
  whileAlive().on(eng::the<Match::RpcClientPubSub>().Pubsub, [this](MatchStateChangedEvent event) {
    _isOver = event == MatchStateChangedEvent::RoomCompleted;
    _hasSeenResult = _hasSeenResult() && _isOver();
    if (event == MatchStateChangedEvent::Ready)
      run(HideModalLoaderAsync());
    else if (event == MatchStateChangedEvent::RoomCompleted && !IsGuest())
      run(GoToMainMenuAsyncAfterDelay());
  });
  whileAlive().on(HasResult, [this](bool yes) {
    if (!yes)
      return;
    _question.cancel();
    Root->DetachAll();  // the result shall be seen
  });
  const auto escape = [this] { Root->ActiveFrame() ? Escape() : HasResult() || IsGuest() ? void() : Back(); };
  eng::the<eng::Focus>().onEscape(whileAlive(), escape, eng::Focus::Lowest);
  whileAlive().on([] { return GameManager::Instance().Changing(); },
                  [this, begun = false](bool changing) mutable {
                    if (changing && begun && !HasResult())  // the player gives up, and needs no banner that tells it
                      _finishMatchView->object().setActive(false);
                    begun |= !changing;
                  });
}
void MatchViewChanger::display() {
  const bool covered = bool(Root->ActiveFrame());
  _background->setActive(covered);
  const auto topBar = _existingTopBar();
  if (!topBar)
    return;
  topBar->SetBackgroundVisible(covered);
  topBar->SetBackVisible(!covered && !IsGuest());
  topBar->SetOptionsVisible(!covered);
}

eng::Task<> MatchViewChanger::HideModalLoaderAsync() {
  for (int i = 0; i < 3; ++i)
    co_await eng::nextFrame();
  const eng::Ref maps = eng::Engine::current().first<ClientMapRendererManager>();
  while (maps && !maps->AllPainted())  // else one would see the field appear in squares
    co_await eng::nextFrame();
  ModalLoader::Instance().Hide();
}

// ---- ways out
static eng::Task<> WaitMatchResultTask() {
  co_await eng::within(10, eng::until([] {
                         const auto state = Game::Get<MatchmakingSystem>()->State();
                         return !state || state->Result || state->State != Api::MatchSearchState::Game;
                       }));
}
void MatchViewChanger::Leave(Why why) {
  if (IsGuest())
    return eng::the<eng::ApplicationServices>().quit();
  auto& search = *Game::Get<MatchmakingSystem>();
  why == Why::GivesUp ? search.ForceQuit() : search.TellEnd();  // else the menu would lead back here
  GameManager::Instance().LoadMenuSceneAsync(why == Why::OthersPlayOn ? eng::Task<>() : WaitMatchResultTask()).forget();
}
eng::Task<> MatchViewChanger::GoToMainMenuAsyncAfterDelay() {
  co_await eng::realDelay(5);
  Leave(Why::IsOver);
}
void MatchViewChanger::Back() { run(BackAsync()); }
eng::Task<> MatchViewChanger::BackAsync() {
  if (co_await MayLeaveAsync())
    GameManager::Instance().LoadMenuSceneAsync().forget();
}
eng::Task<bool> MatchViewChanger::MayLeaveAsync() {
  if (!_question.running())
    _question = AskAsync();
  return _question;
}
eng::Task<bool> MatchViewChanger::AskAsync() {
  if (!IsInGame())
    co_return true;
  if (co_await Ask("Want to leave the game?", {"Yes", "Cancel"}) != "Yes")
    co_return false;
  Leave(Why::GivesUp);
  co_return true;
}
}  // namespace Quarnel::Menu
