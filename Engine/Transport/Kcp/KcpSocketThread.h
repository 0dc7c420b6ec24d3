// The server's socket with the handshakes, on a thread of its own: a flood of strangers ends there, and the frame loop
// only meets its players' datagrams.
#pragma once
#include <atomic>
#include <mutex>
#include <thread>
#include "Engine/Transport/DatagramSocket.h"
#include "Engine/Transport/Kcp/KcpServerHandshake.h"

namespace eng {
class KcpSocketThread {
 public:
  // Without a thread, `serve` has to be called instead.
  KcpSocketThread(std::unique_ptr<DatagramSocket> socket, KcpServerHandshake::Limits limits,
                  std::uint32_t lastConnection, bool hasThread);
  KcpSocketThread(const KcpSocketThread&) = delete;
  ~KcpSocketThread();  // sends what still waits

  void serve(std::uint32_t now);
  void collect(KcpArrivals& arrivals);  // what has come, into an empty list
  // As KcpServerHandshake does.
  void admit(const Endpoint& at, std::uint32_t conversation) { tell({at, conversation, true}); }
  void forget(const Endpoint& at, std::uint32_t conversation) { tell({at, conversation, false}); }
  void send(DatagramBatch& datagrams);  // takes all of them
  std::uint16_t port() const { return socket_->port(); }

 private:
  struct News {  // for the handshakes
    Endpoint at;
    std::uint32_t conversation;
    bool admitted;  // else it is over
  };
  void tell(const News& news);
  void run();
  std::unique_ptr<DatagramSocket> socket_;

  // Of the thread:
  KcpServerHandshake handshake_;
  KcpArrivals taken_;
  DatagramBatch answers_, sending_;
  std::vector<News> telling_;

  std::mutex mutex_;  // guards what both sides use:
  KcpArrivals in_;
  DatagramBatch out_;
  std::vector<News> news_;

  std::atomic<bool> stopping_ = false;
  std::thread thread_;
};
}  // namespace eng
