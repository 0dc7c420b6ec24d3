// Merges requests for the same key into one run of a routine, which none of them can cancel.
#pragma once
#include <map>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Common {
template <class Key, class T>
class KeyedSharedTask {
 public:
  // `factory()` gives the task, when none for this key is running.
  template <class F>
  eng::Task<T> Get(const Key& key, F factory) {
    std::erase_if(_tasks, [](const auto& known) { return !known.second.running(); });
    if (const auto known = _tasks.find(key); known != _tasks.end())
      return Wait(known->second);
    const eng::Task<T> started = factory();
    _tasks[key] = started;
    return Wait(started);
  }

 private:
  static eng::Task<T> Wait(eng::Task<T> shared) { co_return co_await shared; }
  std::map<Key, eng::Task<T>> _tasks;
};
}  // namespace Quarnel::Common
