/*
 * Sets a deadline on the game clock at each start; completion only compares the clock with it and
 * stops nothing.
 */
#include "GameServer.Ai.Core/AITaskTimers.h"

namespace Quarnel::GameServer {
void TimeoutAITask::RestartTimer() {
  Stop();
  Start();
}
// Started at 100 with a timeout of 5, this is complete from 105 on, even if the child is not.
bool TimeoutAITask::IsCompleted() const { return !DefaultTask || DefaultTask->IsCompleted() || _completeAt <= Now(); }
void TimeoutAITask::OnStart() {
  _completeAt = Now() + TimeoutSeconds;
  if (DefaultTask)
    StartChild(*DefaultTask);
}
void TimeoutAITask::OnStop() {
  if (DefaultTask)
    DefaultTask->Stop();
}
void TimeoutAITask::OnUpdate() {
  if (DefaultTask)
    DefaultTask->Update();
}

void RandomTimeSleepAITask::OnStart() {
  _completeAtTime = Now() + eng::Context::current().random.between(MinTime, MaxTime);
}
}  // namespace Quarnel::GameServer
