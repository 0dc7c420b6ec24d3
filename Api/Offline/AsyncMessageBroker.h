// Hands every published value to all who have subscribed, each of whom reads at their own pace.
#pragma once
#include "Engine/Tasks/Queue.h"

namespace Quarnel::Api {
template <class T>
class AsyncMessageBroker {
 public:
  void Publish(const T& value) const {
    if (!_disposed)
      _published(value);
  }
  // Gets all values that are published from now on, until nobody holds the queue.
  std::shared_ptr<eng::Queue<T>> Subscribe() const {
    struct Subscription {
      eng::Queue<T> values;
      eng::Subscriptions follows;
    };
    const auto subscription = std::make_shared<Subscription>();
    subscription->follows.on(_published, [&queue = subscription->values](const T& value) { queue.put(value); });
    return {subscription, &subscription->values};
  }
  void Dispose() { _disposed = true; }  // from now on publishing does nothing; subscriptions stay open

 private:
  eng::Stream<T> _published;
  bool _disposed = false;
};
}  // namespace Quarnel::Api
