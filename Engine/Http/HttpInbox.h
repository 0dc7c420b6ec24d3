// Replies, events and failures on their way from the network's thread to the frame loop.
#pragma once
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <variant>
#include "Engine/Http/Http.h"

namespace eng {
struct HttpArrival {
  std::uint64_t exchange;
  std::variant<HttpEvent, HttpReply, HttpError> what;  // all but an event end the exchange
};

class HttpInbox {
 public:
  void put(HttpArrival arrival);
  void put(std::uint64_t exchange, HttpProgress progress);
  std::optional<HttpArrival> take();
  std::map<std::uint64_t, HttpProgress> takeProgress();  // the latest of each
  bool wait(double seconds);                             // false: nothing has come

 private:
  std::mutex mutex_;
  std::condition_variable arrived_;
  std::deque<HttpArrival> arrivals_;
  std::map<std::uint64_t, HttpProgress> progress_;
};
}  // namespace eng
