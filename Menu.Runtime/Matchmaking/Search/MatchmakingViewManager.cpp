// Turns the player's matchmaking state into what the menu shows: the search window, the match, the reward.
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Matchmaking/Reward/RewardView.h"
#include "Menu.Runtime/Matchmaking/Search/SearchModalWindowView.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
class MatchmakingViewManager : public eng::Component {
  DESCRIBED(MatchmakingViewManager)
 public:
  enum class View { Nothing, Search, Game, Completed };
  static View Wanted();  // follows from all that is known now; reactive

 protected:
  void becameActive() override { _follows = untilDestroyed(FollowAsync()); }
  void becameInactive() override { _follows.cancel(); }

 private:
  eng::Task<> FollowAsync();
  eng::Task<> ShowSearchAsync();
  eng::Task<> ShowRewardAsync();
  eng::Latest _follows;
};

using Api::MatchSearchState, Client::Game, Client::MatchmakingSystem;

CLASS(MatchmakingViewManager, eng::Component) {}

// Starts from the player's matchmaking state and returns Nothing if there is none or it is done.
// The search and the reward also need the main menu to be ready; a match doesn't, so it can open
// without it.
MatchmakingViewManager::View MatchmakingViewManager::Wanted() {
  const auto& matchmaking = *Game::Get<MatchmakingSystem>();
  const auto state = matchmaking.State();
  const bool menu = MenuViewChanger::MainMenuReady();
  if (!state || matchmaking.IsDone())
    return View::Nothing;
  switch (state->State.value_or(MatchSearchState::None)) {
    case MatchSearchState::Search:
    case MatchSearchState::PrepareGame: return menu ? View::Search : View::Nothing;
    case MatchSearchState::Game: return state->Game ? View::Game : View::Nothing;  // the address may come later
    case MatchSearchState::Completed: return menu && state->Result ? View::Completed : View::Nothing;
    default: return View::Nothing;
  }
}

// Runs one view at a time to its end and only then asks Wanted again, so two views never overlap.
// A state that passes quickly while a view is still closing is not caught up on; only the latest
// one counts.
eng::Task<> MatchmakingViewManager::FollowAsync() {
  for (;;) {
    co_await eng::until([] { return Wanted() != View::Nothing; });
    const View wanted = Wanted();
    if (wanted == View::Search)
      co_await ShowSearchAsync();
    else if (wanted == View::Completed)
      co_await ShowRewardAsync();
    else if (wanted == View::Game) {
      MenuViewChanger::Current().OpenMatch(*Game::Get<MatchmakingSystem>()->State()->Game);
      // Holds the loop while the same match is wanted. Without this wait the next turn would find
      // Game again at once and call OpenMatch a second time.
      co_await eng::until([] { return Wanted() != View::Game; });
    }
  }
}
eng::Task<> MatchmakingViewManager::ShowSearchAsync() {
  auto& window = ModalWindowManager::Instance().Open<SearchModalWindowView>(*this, "menu/matchmaking/search.xml");
  // The window can go away during the wait, so it is held by a Ref that is tested before each use.
  const eng::Ref<SearchModalWindowView> open(&window);
  // If the window closes while Wanted still answers Search, FollowAsync opens a new one on its
  // next turn.
  co_await eng::until([open] { return !open || open->IsClosing() || Wanted() != View::Search; });
  if (open)
    open->Close();
}
eng::Task<> MatchmakingViewManager::ShowRewardAsync() {
  // Held through the wait, so that the id consumed at the end belongs to the result that was
  // shown, even if a newer state has arrived by then.
  const auto state = Game::Get<MatchmakingSystem>()->State();
  const Api::Text matchType = state->Search ? state->Search->Type : Api::Text();
  const Api::Text tankId = state->Search ? state->Search->TankId : Api::Text();
  const eng::Ref<RewardView> reward(&MenuViewChanger::Current().Push<RewardView>(
      "menu/matchmaking/reward.xml", MatchPlayerResultData{*state->Result, tankId}, matchType));
  eng::Property<bool> closed;
  // Declared after `closed`, and so destroyed before the flag that its handler refers to.
  eng::Subscriptions follows;
  follows.on(reward->OnClosed, [&closed] { closed = true; });
  co_await eng::until([&closed] { return closed() || Wanted() != View::Completed; });
  if (!closed())  // signed out, or a match of the group has begun
    co_return reward->Close();
  // The player closed the reward, but it was no longer wanted by then, so the result is left
  // unconsumed and the menu is not moved to a mode.
  if (Wanted() != View::Completed)
    co_return;
  Game::Get<MatchmakingSystem>()->ConsumeResult(state->RequestId);
  if (matchType)
    MenuViewChanger::Current().ShowMatchMode(*matchType);
}
}  // namespace Quarnel::Menu
