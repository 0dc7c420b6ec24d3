// Carries a player's keys to the server, where they steer the tank.
#pragma once
#include "Engine/Net/NetComponent.h"
#include "GameServer.Records/MatchEnums.h"
#include "GameServer.Records/MatchMessages.h"

namespace Quarnel::GameServer {
class NetworkTankMoving;
class NetworkTankShooting;

class NetworkTankPlayerInput : public eng::NetComponent {
  DESCRIBED(NetworkTankPlayerInput)
 public:
  struct PressState {
    bool moveLeft = false, moveRight = false, moveUp = false, moveDown = false;
  };
  void ApplyInput(const PlayerInputMessage& message);  // on the owner's client, at least every `inputTimeLive` seconds
  // Of two keys the one pressed last counts, three stop the tank. Remembers the keys for the next time.
  static Direction GetMoveDirection(const PlayerInputMessage& message, Direction last, PressState& latest);

 protected:
  void update() override;

 private:
  void OnApplyInput(const PlayerInputMessage& message);

  // Set by the template:
  eng::Ref<NetworkTankMoving> tankMoving;
  eng::Ref<NetworkTankShooting> tankShooting;
  float inputTimeLive = 0.25f;  // seconds for which a message counts

  eng::Command<PlayerInputMessage> CmdClientToServerInputSync;
  double _lastInputTime = 0;
  PressState _latestPressState;
  bool _waitsForMore = false;  // the last message still counts
};
}  // namespace Quarnel::GameServer
