#include "GameServer/Tanks/NetworkTankPlayerInput.h"
#include "Engine/Net/Describe.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "GameServer/Tanks/NetworkTankShooting.h"

namespace Quarnel::GameServer {
CLASS(NetworkTankPlayerInput, eng::NetComponent) {
  c.wireName("Quarnel.GameServer.Scripts.Tanks.NetworkTankPlayerInput");

  c.field("tankMoving", &Self::tankMoving).field("tankShooting", &Self::tankShooting);
  c.field("inputTimeLive", &Self::inputTimeLive);
  c.command<&Self::OnApplyInput>("CmdClientToServerInputSync", &Self::CmdClientToServerInputSync, 1);
}

void NetworkTankPlayerInput::ApplyInput(const PlayerInputMessage& message) {
  CmdClientToServerInputSync(message);
  if (isClientOnly())
    OnApplyInput(message);  // keeps its own countdown and direction in step
}
void NetworkTankPlayerInput::OnApplyInput(const PlayerInputMessage& message) {
  _lastInputTime = eng::Context::current().clock.time;
  _waitsForMore = true;
  wake();
  if (message.fire)
    tankShooting->Fire();
  tankMoving->SetDirectionMove(GetMoveDirection(message, tankMoving->TargetMoveDirection(), _latestPressState));
}
void NetworkTankPlayerInput::update() {
  if (!_waitsForMore)
    return rest();
  if (eng::Context::current().clock.time - _lastInputTime <= inputTimeLive)
    return;
  tankMoving->SetDirectionMove(Direction::None);
  _waitsForMore = false;
}
Direction NetworkTankPlayerInput::GetMoveDirection(const PlayerInputMessage& message, Direction last,
                                                   PressState& latest) {
  const struct {
    Direction direction;
    bool now, before;
  } keys[] = {{Direction::Left, message.moveLeft, latest.moveLeft},
              {Direction::Right, message.moveRight, latest.moveRight},
              {Direction::Up, message.moveUp, latest.moveUp},
              {Direction::Down, message.moveDown, latest.moveDown}};
  int count = 0;
  Direction pressed = Direction::None, fresh = Direction::None;
  bool held = false;
  for (auto& key : keys) {
    if (!key.now)
      continue;
    ++count;
    pressed = key.direction;
    held |= key.direction == last;
    if (!key.before)
      fresh = key.direction;
  }
  latest = {message.moveLeft, message.moveRight, message.moveUp, message.moveDown};
  if (count > 2)
    return Direction::None;
  if (fresh != Direction::None)
    return fresh;
  return held ? last : count == 2 ? Direction::None : pressed;
}
}  // namespace Quarnel::GameServer
