#pragma once
#include "Engine/Tasks/Task.h"
#include "GameServer.Ai.Core/AITaskStack.h"

namespace Quarnel::GameServer {
class NetworkRoomObject;

// Attacks whatever comes into a line of fire: other tanks, their bullets and their bases.
class AttackNearEnemyTaskStack final : public AITaskStack {
 public:
  AttackNearEnemyTaskStack(bool move, AITaskPtr defaultTask) : Move(move) { SetDefaultTask(std::move(defaultTask)); }
  const bool Move;    // follow tanks, or only turn to them
  int Distance = 64;  // cells

 protected:
  void OnStart() override;
  void OnStop() override;

 private:
  eng::Task<> SearchAsync();
  AITaskPtr CreateTask(NetworkRoomObject* target) const;  // none: not worth an attack
  eng::Latest _search;
};
}  // namespace Quarnel::GameServer
