/*
 * A locked mailbox between two threads, which keeps arrivals in their order but only the newest
 * progress of each exchange.
 */
#include "Engine/Http/HttpInbox.h"

namespace eng {
void HttpInbox::put(HttpArrival arrival) {
  {
    const std::lock_guard lock(mutex_);
    arrivals_.push_back(std::move(arrival));
  }
  // Notified after the lock is released, so that the woken thread need not wait for it.
  arrived_.notify_one();
}
void HttpInbox::put(std::uint64_t exchange, HttpProgress progress) {
  {
    const std::lock_guard lock(mutex_);
    progress_[exchange] = progress;
  }
  arrived_.notify_one();
}
std::optional<HttpArrival> HttpInbox::take() {
  const std::lock_guard lock(mutex_);
  if (arrivals_.empty())
    return {};
  HttpArrival first = std::move(arrivals_.front());
  arrivals_.pop_front();
  return first;
}
std::map<std::uint64_t, HttpProgress> HttpInbox::takeProgress() {
  const std::lock_guard lock(mutex_);
  return std::exchange(progress_, {});
}
bool HttpInbox::wait(double seconds) {
  std::unique_lock lock(mutex_);
  // The condition is tested under the lock first, so what came before the call ends the wait at
  // once.
  return arrived_.wait_for(lock, std::chrono::duration<double>(seconds),
                           [this] { return !arrivals_.empty() || !progress_.empty(); });
}
}  // namespace eng
