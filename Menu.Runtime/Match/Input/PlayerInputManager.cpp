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
void PlayerInputManager::update() {
  const double now = eng::Context::current().clock.time;
  const auto& client = eng::the<eng::NetClient>();
  const auto tank = battleDataModel().LocalPlayer();
  // The keys travel with the answer to an update, which else would need a datagram of its own. Without one they wait a
  // third longer; of two that come close together only the first is answered with them.
  const bool hasUpdate = client.lastMessageAt() == now;
  if (!client.ready() || !tank || !tank->isOwned() ||
      now < lastClientSendTime + sendInterval * (hasUpdate ? 1 / 2.0 : 4 / 3.0))
    return;
  const auto holds = [this](GameAction action) { return _inputControl->IsActive(action); };
  using enum GameAction;
  tank->TankInput().ApplyInput({.fire = holds(Fire),
                                .moveLeft = holds(MoveLeft),
                                .moveRight = holds(MoveRight),
                                .moveUp = holds(MoveUp),
                                .moveDown = holds(MoveDown)});
  lastClientSendTime = now;
}
}  // namespace Quarnel::Menu
