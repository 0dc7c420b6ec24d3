// One side of a connection, from its handshake to its end. When this side ends it, what was sent before gets a second
// to arrive; then the other side is told until it answers.
#pragma once
#include "Engine/Transport/Kcp/KcpControl.h"
#include "Engine/Transport/Kcp/KcpStreams.h"

namespace eng {
class KcpConnection {
 public:
  KcpConnection(std::uint32_t conversation, const Endpoint& other, std::uint32_t now)
      : streams_(conversation, now), other_(other) {}
  const Endpoint& other() const { return other_; }
  std::uint32_t conversation() const { return streams_.conversation(); }

  void send(ByteSpan packet, int channel, std::uint32_t now) {
    if (!ended_)
      streams_.send(packet, channel, now);
  }
  void takeAtMost(std::size_t bytes) { streams_.takeAtMost(bytes); }
  // Calls `received(packet, channel)`, which may end this, but not destroy it.
  template <class F>
  void take(ByteSpan datagram, std::uint32_t now, F received) {
    streams_.take(datagram, now);
    while (!ended_) {
      const auto packet = streams_.next();
      if (!packet)
        break;
      received(packet->bytes, packet->channel);
    }
    if (!ended_ && !streams_.broken().empty())
      end(ConnectionEnd::UnreadableData, now, streams_.broken());
  }
  void flush(std::uint32_t now, std::uint32_t quiet, DatagramBatch& out);
  void flushLast(std::uint32_t now, DatagramBatch& out);  // there will be no other frame

  // `failure` says in words what went wrong, unless somebody wanted the end.
  void end(ConnectionEnd why, std::uint32_t now, std::string failure = {});
  void otherSideLeft(ConnectionEnd why, std::uint32_t now);
  void endIfSilent(std::uint32_t now);
  bool ended() const { return ended_; }
  ConnectionEnd why() const { return why_; }
  const std::string& failure() const { return failure_; }
  bool otherSideKnows() const { return otherSideKnows_; }  // of the end, or it can't be reached

 private:
  void tell(DatagramBatch& out) const;
  KcpStreams streams_;
  Endpoint other_;
  bool ended_ = false, otherSideKnows_ = false;
  ConnectionEnd why_{};
  std::string failure_;
  std::uint32_t endedAt_ = 0, tellAt_ = 0;
  int told_ = 0;
};
}  // namespace eng
