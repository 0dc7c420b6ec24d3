#pragma once
#include <functional>
#include "Engine/Reactive/Reactive.h"
#include "GameServer.Ai.Core/AITaskStack.h"

namespace Quarnel::GameServer {
// Pushes another task whenever the tank is hidden: when all of its cells lie under something that is drawn above tanks.
// That task is stopped when the tank can be seen again, and goes once it is complete.
class FullOverlappedTaskStack final : public AITaskStack {
 public:
  using OverlappedCount = std::function<const eng::PropertyView<int>&(const eng::Ref<NetworkTank>&)>;
  explicit FullOverlappedTaskStack(OverlappedCount overlappedCount) : _overlappedCount(std::move(overlappedCount)) {}
  AITaskPtr OnOverlapTask;

 protected:
  void OnStart() override;
  void OnStop() override;

 private:
  void OverlappedCountChanged(int count);
  const OverlappedCount _overlappedCount;  // how many cells of the tank are covered
  eng::Subscriptions _onStop;
};
}  // namespace Quarnel::GameServer
