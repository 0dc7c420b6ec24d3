// Notices that wait for each other. A notice is a routine that shows something and ends when the player is done with
// it:
//
//   NotificationQueueManager::Instance().AddLast([] { return ShowRankUpAsync(tank); }).forget();
#pragma once
#include <deque>
#include <functional>
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class NotificationQueueManager : public Common::Singleton<NotificationQueueManager> {
  DESCRIBED(NotificationQueueManager)
 public:
  // A job is a function without arguments that returns a task. The task here ends, fails and tells a result as that one
  // does. On an idle queue the job begins inside the call, unless a window is open: then it waits.
  template <class Job>
  std::invoke_result_t<Job&> AddLast(Job job) {
    return Add(std::function(std::move(job)), _queue.end());
  }
  template <class Job>
  std::invoke_result_t<Job&> AddFirst(Job job) {  // before all that wait; never interrupts
    return Add(std::function(std::move(job)), _queue.begin());
  }

  void Rest(bool yes);  // nothing new begins, as in a match
  void Forget();        // what waits never begins, and its tasks are cancelled: the player has signed out

 private:
  using Entry = std::function<eng::Task<>()>;  // runs one job, and never fails
  template <class T>
  eng::Task<T> Add(std::function<eng::Task<T>()> job, std::deque<Entry>::const_iterator at) {
    const auto done = std::make_shared<eng::Completion<T>>();
    _queue.insert(at, [job, done] { return RunTaskChainAsync<T>(job, done); });
    const auto task = done->task();
    EnsureInitialized();
    return task;
  }
  template <class T>
  static eng::Task<> RunTaskChainAsync(std::function<eng::Task<T>()> job, std::shared_ptr<eng::Completion<T>> done) {
    try {
      if constexpr (std::is_void_v<T>) {
        co_await job();
        done->set();
      } else {
        done->set(co_await job());
      }
    } catch (...) {
      done->fail(std::current_exception());
    }
  }
  void EnsureInitialized();
  eng::Task<> RunAsync();
  std::deque<Entry> _queue;
  bool _inProgress = false, _rests = false;
};
}  // namespace Quarnel::Menu
