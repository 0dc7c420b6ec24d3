// The io_context that moves the websockets of one side, polled by the frame loop. However much the others send, a frame
// never waits long for it.
#pragma once
#include <boost/asio/io_context.hpp>
#include <chrono>

namespace eng {
class WebsocketLoop {
 public:
  boost::asio::io_context io{1};

  // Until nothing is left to be done now, the time is over, or `goesOn` gives false.
  template <class F>
  void poll(F goesOn) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(4);
    io.restart();
    while (goesOn() && io.poll_one() > 0 && std::chrono::steady_clock::now() < end) {
    }
  }
  void poll() {
    poll([] { return true; });
  }

  // While this lives, callbacks may come, and only the update that makes them may poll.
  class Updating {
   public:
    explicit Updating(WebsocketLoop& loop) : loop_(loop) { loop_.updating_ = true; }
    Updating(const Updating&) = delete;
    ~Updating() { loop_.updating_ = false; }

   private:
    WebsocketLoop& loop_;
  };
  bool updating() const { return updating_; }

 private:
  bool updating_ = false;
};
}  // namespace eng
