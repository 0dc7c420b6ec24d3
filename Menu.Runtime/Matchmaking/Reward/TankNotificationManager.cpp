#include "Menu.Runtime/Matchmaking/Reward/TankNotificationManager.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/RepairTankModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankLevelUpModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankNotices.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"

namespace Quarnel::Menu {
using Api::MatchSearchState, Client::Game;
using Tank = eng::Shared<Api::TankDto>;

CLASS(TankNotificationManager, eng::Component) {}

static constexpr int kMostRankNotifications = 5;  // for a tank

void TankNotificationManager::OnCreated() {
  const auto photographs = [] {
    const auto& matchmaking = *Game::Get<Client::MatchmakingSystem>();
    const auto state = matchmaking.State();
    const bool isAhead = state && !matchmaking.IsDone() &&
                         (state->State == MatchSearchState::Search || state->State == MatchSearchState::Game);
    return isAhead ? state : nullptr;  // after a match, whose result may be late, the tanks show what it did to them
  };
  whileAlive().on(photographs, [this](const auto& state) {
    if (state)
      SaveSnapshots();
  });
}
TankNotificationManager::Snapshots TankNotificationManager::TakeSnapshots() {
  Snapshots all;
  for (const auto& [id, tank] : Game::Get<Client::GarageSystem>()->Tanks)
    all[id] = {tank->Durability, tank->LevelAvailable, tank->Rank};
  return all;
}
void TankNotificationManager::SaveSnapshots() { _snapshots = TakeSnapshots(); }

std::optional<int> TankNotificationManager::PassedMark(int before, int now) {
  for (const int mark : durabilityMarks)
    if (mark < before && mark >= now)
      return mark;
  return {};
}

// ---- notices; a tank may have left the garage before its turn comes
template <class Window, class... More>
static eng::Task<std::string> ShowAsync(const char* file, const Tank& tank, const std::string& title,
                                        const More&... more) {
  auto& windows = ModalWindowManager::Instance();
  return windows.Open<Window>(windows, file, tank, title, more...).WaitCloseAsync();
}
static eng::Task<> ShowDurabilityAsync(std::string id) {
  const Tank tank = Game::Get<Client::GarageSystem>()->GetTank(id);
  if (tank &&
      co_await ShowAsync<TankDurabilityDialogView>("menu/economy/notice-durability.xml", tank, "Repair") == "repair")
    NotificationQueueManager::Instance().AddFirst([tank] { return ShowRepairDialogAsync(tank); }).forget();
}
static eng::Task<> ShowLevelAsync(std::string id, int levels) {
  const Tank tank = Game::Get<Client::GarageSystem>()->GetTank(id);
  const std::string title = LocalizationManager::Format("Available for update {} levels", levels);
  if (tank && co_await ShowAsync<TankNoticeWindow>("menu/economy/notice-level.xml", tank, title) == "level-up")
    NotificationQueueManager::Instance().AddFirst([tank] { return ShowLevelUpDialogAsync(tank); }).forget();
}
static eng::Task<> ShowRankAsync(std::string id, int before, int now) {
  if (const Tank tank = Game::Get<Client::GarageSystem>()->GetTank(id))
    co_await ShowAsync<TankRankDialogView>("menu/economy/notice-rank.xml", tank, before < now ? "Rank Up" : "Rank Down",
                                           before, now);
}

void TankNotificationManager::ProcessChanges() {
  auto& queue = NotificationQueueManager::Instance();
  const Snapshots now = TakeSnapshots();
  for (const auto& [id, old] : _snapshots) {
    const auto found = now.find(id);
    if (found == now.end())
      continue;
    const TankSnapshot& tank = found->second;
    if (PassedMark(old.durability, tank.durability))
      queue.AddLast([id] { return ShowDurabilityAsync(id); }).forget();
    if (old.levelAvailable < tank.levelAvailable)
      queue.AddLast([id, levels = tank.levelAvailable] { return ShowLevelAsync(id, levels); }).forget();
    if (old.rank != tank.rank && _rankNotifications[id] < kMostRankNotifications) {
      ++_rankNotifications[id];
      queue.AddLast([id, from = old.rank, to = tank.rank] { return ShowRankAsync(id, from, to); }).forget();
    }
  }
}
}  // namespace Quarnel::Menu
