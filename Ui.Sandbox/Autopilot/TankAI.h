// A simple bot for developers, who let it drive their own tank: it wanders, turns to enemies that come into line, and
// fires all the time. The bots of a match are TankAIManager's.
#pragma once
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::GameServer {
class TankAI;

class AIState {
 public:
  virtual ~AIState() = default;
  void Init(TankAI& tankAI) { _tankAI = &tankAI; }
  virtual void OnStateEnter() {}
  virtual void OnStateExit() {}
  virtual void Update() = 0;

 protected:
  TankAI& Ai() const { return *_tankAI; }
  NetworkTank& Tank() const;
  NetworkRoom& Room() const { return *Tank().room(); }

 private:
  TankAI* _tankAI = nullptr;
};

class TankAI : public eng::Component {
  DESCRIBED(TankAI)
 public:
  TankAI();
  ~TankAI() override;
  void Init(NetworkTank& tank);
  void SetPreset(const std::optional<TankAIConfig>& config) { Config = config.value_or(TankAIConfig()); }
  void SetState(AIState& state);
  bool TryGetTanksToDirection(std::vector<NetworkTank*>& tanks, Direction direction) const;  // enemies; appends

  eng::Ref<NetworkTank> tank, target;  // target: whoever has hit it, while it hunts
  double lockTargetAt = 0;             // when the hunt began
  TankAIConfig Config;
  const std::unique_ptr<AIState> RandomMoveAIState, TargetMoveAIState;

 protected:
  void update() override;

 private:
  void WasHitBy(NetworkTank* attacker);
  AIState* _aiState = nullptr;
  eng::Subscriptions _onDeactivate;
};
}  // namespace Quarnel::GameServer
