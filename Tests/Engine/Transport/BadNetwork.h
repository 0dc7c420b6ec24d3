// Datagram sockets joined by lines as bad as a test wants them, on the running engine's clock.
#pragma once
#include <map>
#include <queue>
#include "Engine/Base/Context.h"
#include "Engine/Transport/DatagramSocket.h"

namespace eng {
class BadNetwork {
 public:
  explicit BadNetwork(std::uint64_t seed = 1) : random(seed) {}
  double loss = 0, duplicates = 0;  // shares, each way
  double delay = 0, jitter = 0;     // seconds; jitter reorders
  double bytesPerSecond = 0;  // of each socket's way out, when above 0; beyond 0.1 s of queue datagrams are dropped
  std::uint64_t datagrams = 0, bytes = 0;
  Random random;

  static Endpoint endpoint(std::uint16_t port) {
    return {{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 255, 255, 127, 0, 0, 1}, 0, port};
  }
  OpenDatagramSocket server() {  // at kKcpPort
    return [this] { return std::make_unique<Socket>(*this, std::uint16_t{7777}); };
  }
  OpenDatagramSocket client() {  // each at a port of its own
    return [this] { return std::make_unique<Socket>(*this, ++lastPort_); };
  }

 private:
  static double now() { return Context::current().clock.realTime; }
  struct Datagram {
    double at;
    std::uint64_t order;
    std::uint16_t from;
    std::vector<std::uint8_t> bytes;
    // A priority_queue keeps the greatest on top, so the comparison is turned round: the earliest
    // time comes out first, and among equal times the lowest order, which keeps datagrams without
    // jitter in the order sent.
    bool operator<(const Datagram& o) const { return at != o.at ? at > o.at : order > o.order; }
  };
  class Socket final : public DatagramSocket {
   public:
    // The network holds a bare pointer to each socket until the destructor takes it out by port,
    // so the network must outlive its sockets.
    Socket(BadNetwork& network, std::uint16_t port) : network_(network), port_(port) { network.sockets_[port] = this; }
    ~Socket() override { network_.sockets_.erase(port_); }
    std::uint16_t port() const override { return port_; }
    bool receive(const Take& take) override {
      for (; !in.empty() && in.top().at <= now(); in.pop())
        take(endpoint(in.top().from), in.top().bytes);
      return false;
    }
    void send(const DatagramBatch& datagrams) override {
      for (const auto& d : datagrams)
        network_.carry(*this, d.peer.port, datagrams[d]);
    }
    void wait(int, int) override {}
    void wake() override {}
    std::priority_queue<Datagram> in;
    double freeAt = 0;

   private:
    BadNetwork& network_;
    std::uint16_t port_;
  };
  void carry(Socket& from, std::uint16_t to, std::span<const std::uint8_t> bytesOfIt) {
    // Counted before anything can be dropped, so the totals are what was sent: lost datagrams are
    // in them, second copies are not.
    ++datagrams;
    bytes += bytesOfIt.size();
    const auto target = sockets_.find(to);
    if (target == sockets_.end() || random.chance(loss))
      return;
    double at = now();
    if (bytesPerSecond > 0) {
      if (from.freeAt > at + 0.1)
        return;
      // freeAt is when the last datagram has left the socket. At 200'000 bytes per second one of
      // 100 bytes holds the line for 128 / 200'000 = 0.64 ms, and the next one starts after that.
      // Datagrams lost above take no time on the line.
      at = from.freeAt = std::max(from.freeAt, at) + static_cast<double>(bytesOfIt.size() + 28) / bytesPerSecond;
    }
    // One copy, or two for a duplicate. Each draws its own jitter, so the second may arrive first.
    for (int copies = 1 + random.chance(duplicates); copies > 0; --copies)
      target->second->in.push(
          {at + delay + jitter * random.fraction(), ++order_, from.port(), {bytesOfIt.begin(), bytesOfIt.end()}});
  }
  std::map<std::uint16_t, Socket*> sockets_;
  std::uint16_t lastPort_ = 10'000;
  std::uint64_t order_ = 0;
};
}  // namespace eng
