// Hands every published value to all who have subscribed, each of whom reads at their own pace.
#pragma once
#include "Engine/Tasks/Queue.h"

namespace Quarnel::Api {
template <class T>
class AsyncMessageBroker {
 public:
  void Publish(const T& value) const {
    if (!disposed_)
      published_(value);
  }
  // What is published from now on, until nobody holds the queue.
  std::shared_ptr<eng::Queue<T>> Subscribe() const {
    struct Subscription {
      eng::Queue<T> values;
      eng::Subscriptions follows;
    };
    const auto subscription = std::make_shared<Subscription>();
    subscription->follows.on(published_, [&queue = subscription->values](const T& value) { queue.put(value); });
    return {subscription, &subscription->values};
  }
  void Dispose() { disposed_ = true; }  // from now on publishing does nothing; subscriptions stay open

 private:
  eng::Stream<T> published_;
  bool disposed_ = false;
};
}  // namespace Quarnel::Api
