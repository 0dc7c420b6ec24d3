// The server's half of the handshake. It decides what may reach the server: answers those who knock, and drops
// strangers after one look-up. It remembers nothing of an address before that has returned its cookie; from then on the
// attempt is half open, and takes a player's place only with the first datagram of its conversation. It lives on the
// socket's thread; times are in milliseconds.
#pragma once
#include <deque>
#include <unordered_map>
#include "Engine/Transport/Kcp/KcpControl.h"
#include "Engine/Transport/KeyedHash.h"
#include "Engine/Transport/Strangers.h"

namespace eng {
// News for the layer above, in their order.
struct KcpArrival {
  enum class Kind : std::uint8_t { Opened, Data, Left } kind;
  ConnectionEnd why{};  // it left
  std::uint32_t connection, conversation;
  Endpoint from;
  std::size_t at = 0, size = 0;  // of its data
};
class KcpArrivals {
 public:
  void add(KcpArrival arrival, ByteSpan data = {}) {
    arrival.at = bytes_.size();
    arrival.size = data.size();
    bytes_.insert(bytes_.end(), data.begin(), data.end());
    items_.push_back(arrival);
  }
  // Empties the other list into this one. Once this holds `most` bytes, datagrams get lost, but nobody's coming or
  // going.
  void takeAll(KcpArrivals& others, std::size_t most) {
    if (items_.empty())
      std::swap(*this, others);
    for (const KcpArrival& a : others.items_)
      if (a.kind != KcpArrival::Kind::Data || bytes_.size() < most)
        add(a, others.data(a));
    others.clear();
  }
  const KcpArrival& operator[](std::size_t i) const { return items_[i]; }
  ByteSpan data(const KcpArrival& a) const { return {bytes_.data() + a.at, a.size}; }
  std::size_t size() const { return items_.size(); }
  std::size_t bytes() const { return bytes_.size(); }
  void clear() {
    items_.clear();
    bytes_.clear();
  }

 private:
  std::vector<KcpArrival> items_;
  std::vector<std::uint8_t> bytes_;
};

class KcpServerHandshake {
 public:
  struct Limits {
    std::size_t strangers = Strangers::kPlaces, halfOpen = 4096;
  };
  KcpServerHandshake(Limits limits, std::uint32_t lastConnection)
      : mostHalfOpen_(limits.halfOpen),
        lastConnection_(lastConnection),
        players_(64, Hash{secret_}),
        halfOpen_(64, Hash{secret_}),
        strangers_(limits.strangers) {}

  void take(const Endpoint& from, ByteSpan datagram, std::uint32_t now, KcpArrivals& in, DatagramBatch& answers);
  void admit(const Endpoint& at, std::uint32_t conversation);   // it is no stranger's any more
  void forget(const Endpoint& at, std::uint32_t conversation);  // the server has ended it
  void expire(std::uint32_t now);

 private:
  struct Hash {
    KeyedHash hash;
    std::size_t operator()(const Endpoint& e) const;
  };
  struct Player {
    std::uint32_t connection, conversation;
    std::uint64_t nonce;
    std::uint32_t cookieTime, acceptedAt;
  };
  struct Waiting {
    Endpoint from;
    std::uint32_t conversation, since;
  };
  using Table = std::unordered_map<Endpoint, Player, Hash>;
  Table::iterator find(const Endpoint& at, std::uint32_t conversation);
  void remove(Table::iterator player);
  void end(Table::iterator player, KcpArrivals& in);  // and the server hears of it
  void open(Table::iterator attempt, ByteSpan datagram, KcpArrivals& in, DatagramBatch& answers);
  void connect(const Endpoint& from, const KcpControl& asked, std::uint32_t now, DatagramBatch& answers);
  void leave(const Endpoint& from, const KcpControl& said, std::uint32_t now, KcpArrivals& in, DatagramBatch& answers);
  void tellStranger(const Endpoint& from, ByteSpan datagram, std::uint32_t now, DatagramBatch& answers);
  void forgetOldest();
  bool mayAnswer(std::uint32_t now);
  std::uint64_t proof(const Endpoint& from, std::uint64_t nonce, std::uint32_t time) const;
  std::uint32_t newConversation();

  std::size_t mostHalfOpen_;
  std::uint32_t lastConnection_;
  KeyedHash secret_;
  Table players_, halfOpen_;
  Strangers strangers_;          // among the players
  std::deque<Waiting> waiting_;  // the half-open ones by age; some may have entered or gone
  std::uint64_t drawn_ = 0;
  std::uint32_t answeredAt_ = 0, strangerAt_ = 0;
  double answers_ = 0;  // that may go out at once
};
}  // namespace eng
