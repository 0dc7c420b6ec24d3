#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(NotificationQueueManager, eng::Component) {}

eng::Task<> NotificationQueueManager::AddLast(Job job) { return Add(std::move(job), _queue.end()); }
eng::Task<> NotificationQueueManager::AddFirst(Job job) { return Add(std::move(job), _queue.begin()); }
eng::Task<> NotificationQueueManager::Add(Job job, std::deque<Entry>::const_iterator at) {
  eng::Completion<void> done;
  const eng::Task<> task = done.task();
  _queue.insert(at, Entry{std::move(job), std::move(done)});
  EnsureInitialized();
  return task;
}
void NotificationQueueManager::Rest(bool yes) {
  _rests = yes;
  EnsureInitialized();
}
void NotificationQueueManager::EnsureInitialized() {
  if (!_inProgress)
    run(RunAsync());
}
eng::Task<> NotificationQueueManager::RunAsync() {
  _inProgress = true;
  while (!_rests && !_queue.empty() && alive()) {
    const Entry entry = std::move(_queue.front());
    _queue.pop_front();
    try {
      co_await entry.job();
      entry.done.set();
    } catch (...) {
      entry.done.fail(std::current_exception());
    }
  }
  _inProgress = false;
}
}  // namespace Quarnel::Menu
