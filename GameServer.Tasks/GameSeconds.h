// The match's clock of whole seconds, for routines that wait for one.
#pragma once
#include <map>
#include "Engine/Tasks/Task.h"

namespace Quarnel::GameServer {
class GameSeconds {
 public:
  explicit GameSeconds(const eng::PropertyView<int>& clock);

  // Tasks go on in the order of the seconds that they wait for, and within a second in the order in which they came. A
  // second that has passed is reached when the clock moves next, or still in this move if a task that goes on asks.
  eng::Task<> Reach(std::int64_t second);
  int Now() const { return _now; }

 private:
  void MoveTo(int second);
  std::multimap<std::int64_t, eng::Completion<void>> _waiting;
  int _now = 0;
  eng::Subscriptions _subscriptions;
};
}  // namespace Quarnel::GameServer
