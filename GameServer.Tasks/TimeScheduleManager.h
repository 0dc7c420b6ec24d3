// Calls back when a clock of whole seconds reaches a second.
#pragma once
#include <map>
#include "Engine/Reactive/Reactive.h"
#include "GameServer.Tasks/TaskFuture.h"

namespace Quarnel::GameServer {
class TimeScheduleManager {
 public:
  explicit TimeScheduleManager(const eng::PropertyView<int>& clock);

  // Callbacks run in the order of their seconds, and within a second in the order in which they came. One for a second
  // that has passed runs when the clock moves next, or still in this pass when a callback asks for it.
  std::shared_ptr<IScheduledTask> Schedule(int time, std::function<void()> action);
  int Time() const { return _time; }

 private:
  using Tasks = std::vector<std::shared_ptr<ScheduledTask>>;
  void HandleTime(int time);
  static void ExecuteTasks(const Tasks& tasks);
  std::map<int, Tasks> _queue;  // by second
  int _time = 0;
  eng::Subscriptions _timeSubscription;
};
}  // namespace Quarnel::GameServer
