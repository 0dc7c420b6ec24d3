#include "GameServer.Tasks/TimeScheduleManager.h"

namespace Quarnel::GameServer {
TimeScheduleManager::TimeScheduleManager(const eng::PropertyView<int>& clock) {
  _timeSubscription.on(clock, [this](int time) { HandleTime(time); });
}
std::shared_ptr<IScheduledTask> TimeScheduleManager::Schedule(int time, std::function<void()> action) {
  return _queue[time].emplace_back(std::make_shared<ScheduledTask>(std::move(action)));
}
void TimeScheduleManager::HandleTime(int time) {
  _time = time;
  while (!_queue.empty() && _queue.begin()->first <= time)
    ExecuteTasks(_queue.extract(_queue.begin()).mapped());
}
void TimeScheduleManager::ExecuteTasks(const Tasks& tasks) {
  for (auto& task : tasks)
    if (!task->IsDone()) {
      task->Execute();
      task->Done();
    }
}
}  // namespace Quarnel::GameServer
