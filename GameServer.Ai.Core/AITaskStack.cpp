/*
 * Runs the last task of a list; a push stops the old top, and removing the top starts the one
 * below.
 */
#include "GameServer.Ai.Core/AITaskStack.h"

namespace Quarnel::GameServer {
void AITaskStack::append(AITaskPtr task) {
  if (!task)
    return;
  // A task lies here once at most: pushing A onto A, B gives B, A.
  std::erase(_tasks, task);
  _tasks.push_back(std::move(task));
}
void AITaskStack::startTop() {
  if (const AITaskPtr top = ActiveTask())
    StartChild(*top);
}
void AITaskStack::PushActiveTask(AITaskPtr task) {
  if (!task)
    return;
  if (const AITaskPtr top = ActiveTask())
    top->Stop();
  append(std::move(task));
  startTop();
}
void AITaskStack::RemoveTask(AITaskPtr task) {
  const bool wasTop = task == ActiveTask();
  task->Stop();
  std::erase(_tasks, task);
  if (wasTop)
    startTop();
}
void AITaskStack::OnStart() {
  for (const AITaskPtr& task : DefaultTasks)
    append(task);
  startTop();
}
void AITaskStack::OnStop() {
  if (const AITaskPtr top = ActiveTask())
    top->Stop();
  _tasks.clear();
}
void AITaskStack::OnUpdate() {
  // The copied pointer keeps the task alive while its calls change the list; several completed
  // tops can go in one update.
  while (const AITaskPtr top = ActiveTask()) {
    if (!top->IsCompleted())
      return top->Update();
    RemoveTask(top);
  }
}
}  // namespace Quarnel::GameServer
