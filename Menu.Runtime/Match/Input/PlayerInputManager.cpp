#include "Menu.Runtime/Match/Input/PlayerInputManager.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankPlayerInput.h"

namespace Quarnel::Menu {
CLASS(PlayerInputManager, eng::Component) { c.field("sendInterval", &Self::sendInterval); }
void PlayerInputManager::becameActive() {
  on(_inputControl->onAction, [](GameAction action) { OnGameAction(action); });
}
void PlayerInputManager::OnGameAction(GameAction action) {
  if (const auto tank = battleDataModel().LocalPlayer())
    tank->DoClientAction(action);
}
void PlayerInputManager::Sample() {
  constexpr Actions kMoves = 0b11110;  // all but Fire
  Actions held;
  for (std::size_t i = 0; i < held.size(); ++i)
    held[i] = _inputControl->IsActive(static_cast<GameAction>(i));
  const Actions fresh = held & ~std::exchange(_held, held);
  if ((fresh & kMoves).any())  // of several directions the latest counts
    _tapped &= ~kMoves;
  _tapped |= fresh;
}
void PlayerInputManager::update() {
  Sample();
  const double now = eng::Context::current().clock.time;
  const auto& client = eng::the<eng::NetClient>();
  const auto tank = battleDataModel().LocalPlayer();
  // The keys travel with the answer to an update, which else would need a datagram of its own. Without one they wait a
  // third longer; of two that come close together only the first is answered with them.
  const bool hasUpdate = client.lastMessageAt() == now;
  if (!client.ready() || !tank || !tank->isOwned() ||
      now < lastClientSendTime + sendInterval * (hasUpdate ? 1 / 2.0 : 4 / 3.0))
    return;
  const Actions all = _held | std::exchange(_tapped, {});
  const auto has = [&](GameAction action) { return all[static_cast<std::size_t>(action)]; };
  using enum GameAction;
  tank->TankInput().ApplyInput({.fire = has(Fire),
                                .moveLeft = has(MoveLeft),
                                .moveRight = has(MoveRight),
                                .moveUp = has(MoveUp),
                                .moveDown = has(MoveDown)});
  lastClientSendTime = now;
}
}  // namespace Quarnel::Menu
