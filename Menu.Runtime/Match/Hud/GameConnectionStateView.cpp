#include "Menu.Runtime/Match/Hud/GameConnectionStateView.h"
#include <algorithm>
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Menu {
CLASS(GameConnectionStateView, eng::Component) {
  c.field("_disconnectedSprite", &Self::_disconnectedSprite);
  c.field("_connectedSprite", &Self::_connectedSprite);
  c.field("badConnectionTimeThreshold", &Self::badConnectionTimeThreshold);
}
static bool IsMatchOver() { return eng::the<BattleDataModel>().RoomStatus() == GameServer::RoomStatus::CompleteGame; }

void GameConnectionStateView::becameActive() { _subscribe = untilDestroyed(SubscribeDelayedAsync()); }
void GameConnectionStateView::becameInactive() {
  _subscribe.cancel();
  _tween.stop();
}
eng::Task<> GameConnectionStateView::SubscribeDelayedAsync() {
  co_await eng::delay(1);
  if (const eng::Ref network = eng::Engine::current().first<GameServer::GameNetworkManager>())
    on([this, network] { return !_badConnection() && ((network && network->ClientConnected()) || IsMatchOver()); },
       [this](bool connected) { OnConnected(connected); });
}
void GameConnectionStateView::update() {
  _heardAt = std::max(_heardAt, eng::the<eng::NetClient>().lastMessageAt());
  const double silent = eng::Context::current().clock.time - _heardAt;
  _badConnection = _heardAt == 0 || silent >= static_cast<double>(badConnectionTimeThreshold);
}

void GameConnectionStateView::OnConnected(bool connected) {
  const bool isNews = std::exchange(_prevState, connected).has_value() || !connected;
  eng::Sequence course;
  if (isNews && connected)
    course.append(_spriteSwap->SetSprite(_connectedSprite)).wait(1).call([this] { _spriteSwap->SetSprite({}); });
  else if (isNews)
    course.append(_spriteSwap->SetSprite(_disconnectedSprite));
  _tween = course;
}
}  // namespace Quarnel::Menu
