// The server's socket with its gate, on a thread of its own: a flood of strangers ends there, and the frame loop only
// meets its players' datagrams.
#pragma once
#include <atomic>
#include <mutex>
#include <thread>
#include "Engine/Transport/DatagramSocket.h"
#include "Engine/Transport/Kcp/KcpGate.h"

namespace eng {
class KcpDoor {
 public:
  // Without a thread, `serve` has to be called instead.
  KcpDoor(std::unique_ptr<DatagramSocket> socket, KcpGate::Limits limits, std::uint32_t lastConnection, bool hasThread);
  KcpDoor(const KcpDoor&) = delete;
  ~KcpDoor();  // sends what still waits

  void serve(std::uint32_t now);
  void collect(KcpArrivals& arrivals);  // what has come, into an empty list
  void admit(const Endpoint& at, std::uint32_t conversation) { tell({at, conversation, true}); }  // see KcpGate
  void forget(const Endpoint& at, std::uint32_t conversation) { tell({at, conversation, false}); }
  void send(DatagramBatch& datagrams);  // takes all of them
  std::uint16_t port() const { return socket_->port(); }

 private:
  struct News {  // for the gate
    Endpoint at;
    std::uint32_t conversation;
    bool admitted;  // else it is over
  };
  void tell(const News& news);
  void run();
  std::unique_ptr<DatagramSocket> socket_;
  KcpGate gate_;  // these belong to the thread
  KcpArrivals taken_;
  DatagramBatch answers_, sending_;
  std::vector<News> telling_;

  std::mutex mutex_;
  KcpArrivals in_;  // these to both
  DatagramBatch out_;
  std::vector<News> news_;

  std::atomic<bool> stopping_ = false;
  std::thread thread_;
};
}  // namespace eng
