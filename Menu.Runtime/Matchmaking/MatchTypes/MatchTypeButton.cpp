#include "Menu.Runtime/Matchmaking/MatchTypes/MatchTypeButton.h"
#include <ranges>
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Client/MatchModeSystem.h"
#include "Common/ClientUtils.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Store/OfferToBuyTank.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(MatchTypeButton, eng::Component) {
  c.field("_matchType", &Self::_matchType).field("_usual", &Self::_usual).field("_closed", &Self::_closed);
}

MatchTypeLock LockOf(const eng::Shared<Api::MatchInfoDto>& matchInfo, bool haveAnyTanks, bool havePaidTanks,
                     int groupSize) {
  const auto* description = matchInfo && matchInfo->ClientDescription ? &*matchInfo->ClientDescription : nullptr;
  MatchTypeLock lock;
  lock.Inactive = !description || description->Locked;
  lock.IsDirectory = description && description->Group;
  lock.TankRequired = matchInfo && !lock.IsDirectory && matchInfo->RequireRealTank &&
                      !(matchInfo->FreeTankSupport ? haveAnyTanks : havePaidTanks);
  lock.HaveGroupRequirements = Common::HaveGroupRequirements(matchInfo, groupSize);
  return lock;
}
MatchTypeLock MatchTypeButton::Lock() const {
  const auto& tanks = Game::Get<Client::GarageSystem>()->Tanks;
  const bool paid = std::ranges::any_of(tanks, [](const auto& tank) { return Common::NotFreeTankFilter(tank.second); });
  return LockOf(Game::Get<Client::MatchModeSystem>()->GetMatchInfo(_matchType), tanks.size() > 0, paid,
                static_cast<int>(Game::Get<Client::MatchGroupSystem>()->GroupMembers.size()));
}

Client::LoadingSystem* MatchTypeButton::MissingData() {
  for (Client::LoadingSystem* each : std::initializer_list<Client::LoadingSystem*>{Game::Get<Client::MatchModeSystem>(),
                                                                                   Game::Get<Client::GarageSystem>()})
    if (each->Loaded().kind != Client::LoadState::Here)
      return each;
  return nullptr;
}

void MatchTypeButton::created() {
  whileAlive().on(get<eng::Button>()->click, [this] { Press(); });
}
void MatchTypeButton::display() {
  constexpr float kVeiled = 0.45f;
  const bool locked = Locked();
  _lock->setActive(locked && !MissingData());
  Common::Show(_stripes, !locked);
  _image->setAlpha(locked ? kVeiled : 1);
  get<eng::Button>()->look = locked ? _closed : _usual;
}

void MatchTypeButton::Press() {
  const MatchTypeLock lock = Lock();
  if (!lock.Locked())
    FrameOpener::Above(*this).Open("matchmaking/" + _matchType);
  else if (auto* missing = MissingData())
    AskAgain(*missing);
  else if (lock.Inactive)
    return;
  else if (lock.TankRequired)
    run(OfferTankAsync());
  else
    run(TellGroupIsTooLargeAsync());
}
void MatchTypeButton::AskAgain(Client::LoadingSystem& missing) {
  const Client::LoadState state = missing.Loaded();
  if (state.kind != Client::LoadState::Failed)
    return;
  PopupManager::Instance().Show(
      {.Message = DefaultExceptionHandlerManager::GetExceptionMessage(state.failure), .At = get<eng::Button>()});
  missing.Refresh();
}
eng::Task<> MatchTypeButton::OfferTankAsync() {
  if (co_await OfferToBuyTankAsync(*this))
    FrameOpener::Above(*this).Open("store");
}
eng::Task<> MatchTypeButton::TellGroupIsTooLargeAsync() {
  co_await Ask("This match type disabled with current group size", {"Ok"});
}
}  // namespace Quarnel::Menu
