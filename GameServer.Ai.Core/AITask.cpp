/*
 * Switches a task on and off; the flag changes before the hook runs, so a second Start or Stop in
 * a row does nothing.
 */
#include "GameServer.Ai.Core/AITask.h"
#include <utility>

namespace Quarnel::GameServer {
void AITask::Start() {
  if (!std::exchange(_isActive, true))
    OnStart();
}
void AITask::Stop() {
  if (std::exchange(_isActive, false))
    OnStop();
}
void AITask::Update() {
  if (_isActive)
    OnUpdate();
}
void AITask::StartChild(AITask& child) const {
  if (!_isActive)
    return;
  child.Init(*this);
  child.Start();
}
}  // namespace Quarnel::GameServer
