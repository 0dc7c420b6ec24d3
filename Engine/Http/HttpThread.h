// The thread that does the network's work for Http: it owns all connections and exchanges.
#pragma once
#include <thread>
#include "Engine/Http/HttpTransfer.h"

namespace eng {
class HttpThread {
 public:
  explicit HttpThread(const HttpSettings& settings);
  ~HttpThread();  // ends all exchanges; nothing more arrives

  void begin(std::uint64_t exchange, HttpRequest request, HttpWish wish);
  void abort(std::uint64_t exchange);  // nothing more arrives for it, but for what is in the inbox already
  HttpInbox inbox;

 private:
  struct Order {
    std::uint64_t exchange;
    std::optional<HttpRequest> request;  // none: abort
    HttpWish wish = HttpWish::Reply;
  };
  void give(Order order);
  void run();
  void takeOrders();
  void finishTransfers();
  int patience();  // milliseconds until this thread must look after something by itself
  void remove(HttpTransfer& transfer);

  const HttpSettings& settings_;
  std::mutex mutex_;
  std::vector<Order> orders_;
  bool stops_ = false;
  std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi_;
  std::map<std::uint64_t, std::unique_ptr<HttpTransfer>> transfers_;  // only for the thread itself
  std::thread thread_;
};
}  // namespace eng
