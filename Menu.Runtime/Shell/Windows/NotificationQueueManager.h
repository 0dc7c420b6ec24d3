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
  using Job = std::function<eng::Task<>()>;

  // The task ends, or fails, as the job does. On an idle queue the job begins inside the call.
  eng::Task<> AddLast(Job job);
  eng::Task<> AddFirst(Job job);  // before all that wait; never interrupts

  void Rest(bool yes);  // nothing new begins, as in a match

 private:
  struct Entry {
    Job job;
    eng::Completion<void> done;
  };
  eng::Task<> Add(Job job, std::deque<Entry>::const_iterator at);
  void EnsureInitialized();
  eng::Task<> RunAsync();
  std::deque<Entry> _queue;
  bool _inProgress = false, _rests = false;
};
}  // namespace Quarnel::Menu
