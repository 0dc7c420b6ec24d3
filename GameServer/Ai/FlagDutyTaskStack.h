#pragma once
#include "GameServer.Ai.Core/AITaskStack.h"

namespace Quarnel::GameServer {
// Nothing else counts for a tank that has a flag, or that holds the place where it will get one.
class FlagDutyTaskStack final : public AITaskStack {
 public:
  explicit FlagDutyTaskStack(AITaskPtr defaultTask) { SetDefaultTask(std::move(defaultTask)); }
  AITaskPtr CarryTask, HoldTask;

 protected:
  void OnUpdate() override;

 private:
  AITaskPtr Duty() const;  // or none
  bool IsWinningFlag() const;
};
}  // namespace Quarnel::GameServer
