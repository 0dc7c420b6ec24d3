// How a bot decides: by a tree of tasks, of which some run at any time. A parent gives its children its tank, starts
// and updates them, asks whether they are complete, and stops them. Being complete changes nothing by itself, and a
// task that was stopped may be started again.
//
// Children are set before the parent starts, and belong to one parent.
#pragma once
#include <memory>
#include <vector>
#include "Engine/Base/Context.h"
#include "Engine/Scene/Object.h"

namespace Quarnel::GameServer {
class NetworkTank;  // passed on here, driven by the tasks that know it

class AITask {
 public:
  AITask() = default;
  AITask(const AITask&) = delete;
  virtual ~AITask() = default;

  void Init(const AITask& otherTask) { _tank = otherTask._tank; }
  void Init(eng::Ref<NetworkTank> tank) { _tank = tank; }  // for the root
  const eng::Ref<NetworkTank>& tank() const { return _tank; }

  void Start();
  void Stop();
  void Update();
  bool IsActive() const { return _isActive; }  // already in `OnStart`, and no longer in `OnStop`
  virtual bool IsCompleted() const = 0;
  virtual const AITask* Child() const { return nullptr; }  // that runs now, of several the first: for developers

 protected:
  virtual void OnStart() = 0;
  virtual void OnStop() = 0;
  virtual void OnUpdate() {}
  void StartChild(AITask& child) const;  // unless this has been stopped, maybe by another child
  static double Now() { return eng::Context::current().clock.time; }

 private:
  eng::Ref<NetworkTank> _tank;
  bool _isActive = false;
};
using AITaskPtr = std::shared_ptr<AITask>;

// Does nothing, and is complete.
class NopeAITask final : public AITask {
 public:
  bool IsCompleted() const override { return true; }

 protected:
  void OnStart() override {}
  void OnStop() override {}
};
}  // namespace Quarnel::GameServer
