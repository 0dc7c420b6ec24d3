/*
 * Runs all transfers on one thread with a libcurl multi handle. Other threads only append to
 * `orders_` under the mutex and wake the loop, which turns orders into transfers, drives them,
 * reports the finished ones and sleeps until something happens. `transfers_` belongs to the loop
 * alone and has no lock. Results leave through the inbox.
 */
#include "Engine/Http/HttpThread.h"
#include <algorithm>
#include <csignal>
#include "Engine/Base/CrashStack.h"

namespace eng {
static CURLM* newMulti() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);  // once in a process
  CURLM* multi = ready == CURLE_OK ? curl_multi_init() : nullptr;
  return multi ? multi : throw std::runtime_error("libcurl does not start");
}
HttpThread::HttpThread(const HttpSettings& settings)
    : settings_(settings), multi_(newMulti(), curl_multi_cleanup), thread_([this] { run(); }) {}
HttpThread::~HttpThread() {
  {
    const std::lock_guard lock(mutex_);
    stops_ = true;
  }
  // Without this the join could wait until the poll's time is up.
  curl_multi_wakeup(multi_.get());
  thread_.join();
}
void HttpThread::begin(std::uint64_t exchange, HttpRequest request, HttpWish wish) {
  give({exchange, std::move(request), wish});
}
void HttpThread::abort(std::uint64_t exchange) { give({exchange, {}}); }
void HttpThread::give(Order order) {
  {
    const std::lock_guard lock(mutex_);
    orders_.push_back(std::move(order));
  }
  // A wakeup that comes before the poll is remembered and ends the next one at once, so no order
  // is slept over.
  curl_multi_wakeup(multi_.get());
}

void HttpThread::run() {
  const CrashStack crashStack;
  sigset_t brokenPipe;  // else a TLS connection that has gone ends the program
  sigemptyset(&brokenPipe);
  sigaddset(&brokenPipe, SIGPIPE);
  pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
  const auto stops = [this] {
    const std::lock_guard lock(mutex_);
    return stops_;
  };
  while (!stops()) {
    takeOrders();
    int running = 0;
    curl_multi_perform(multi_.get(), &running);
    finishTransfers();
    // `patience` also fails overdue streams, before the sleep. Libcurl shortens the sleep by
    // itself when one of its own timers is due earlier.
    curl_multi_poll(multi_.get(), nullptr, 0, patience(), nullptr);
  }
  while (!transfers_.empty())
    remove(*transfers_.begin()->second);
}
void HttpThread::takeOrders() {
  std::vector<Order> orders;
  {
    const std::lock_guard lock(mutex_);
    // Swapped out, so that the lock is not held while transfers are made. The order is kept: an
    // abort finds the transfer that was begun in the same batch.
    orders.swap(orders_);
  }
  for (Order& order : orders) {
    if (order.request) {
      auto& transfer = transfers_[order.exchange];
      transfer =
          std::make_unique<HttpTransfer>(order.exchange, std::move(*order.request), order.wish, settings_, inbox);
      curl_multi_add_handle(multi_.get(), transfer->handle());
    } else if (const auto found = transfers_.find(order.exchange); found != transfers_.end()) {
      remove(*found->second);
    }
  }
}
void HttpThread::finishTransfers() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &left)) {
    HttpTransfer& transfer = HttpTransfer::of(message->easy_handle);
    // The result must be read before `remove`, which makes the message invalid and destroys the
    // transfer.
    transfer.finish(message->data.result);
    remove(transfer);
  }
}
int HttpThread::patience() {
  using namespace std::chrono;
  const auto now = steady_clock::now();
  milliseconds longest = 1min;
  for (auto it = transfers_.begin(); it != transfers_.end();) {
    // The iterator moves on first, since `remove` erases the entry it stood on.
    HttpTransfer& transfer = *(it++)->second;
    if (transfer.mustBeginBy() <= now) {
      transfer.fail("no answer to the request for events");
      remove(transfer);
    } else if (transfer.mustBeginBy() != steady_clock::time_point::max()) {
      // Rounded up: 0.4 milliseconds would become 0, and the loop would spin until the time has
      // come.
      longest = std::min(longest, ceil<milliseconds>(transfer.mustBeginBy() - now));
    }
  }
  return static_cast<int>(longest.count());
}
void HttpThread::remove(HttpTransfer& transfer) {
  // Libcurl wants an easy handle out of the multi handle before it is cleaned up, which erasing
  // the transfer does. The reference is dead afterwards.
  curl_multi_remove_handle(multi_.get(), transfer.handle());
  transfers_.erase(transfer.exchange());
}
}  // namespace eng
