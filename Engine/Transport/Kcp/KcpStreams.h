// One connection after its handshake: an ordered stream, a bulk stream beside it with losses of its own, and loose
// packets.
#pragma once
#include "Engine/Transport/Kcp/KcpReceiver.h"
#include "Engine/Transport/Kcp/KcpSender.h"
#include "Engine/Transport/Transport.h"

namespace eng {
inline constexpr std::uint32_t kKcpPatience = 10'000;  // ms of silence that end a connection
inline constexpr std::uint32_t kKcpSignOfLife = 250;   // ms without data after which one is sent
inline constexpr std::size_t kKcpLongestPacket = 4'000'000;
std::size_t maxKcpPacket(int channel);
std::uint32_t kcpFrameTime();  // ms of the running engine

class KcpStreams {
 public:
  // The conversation is an even number; the one after it is the bulk stream's.
  KcpStreams(std::uint32_t conversation, std::uint32_t now)
      : conversation_(conversation),
        ordered_(KcpSender::Manner::Eager, now),
        heardAt_(now),
        spokeAt_(now - kKcpPatience) {}

  std::uint32_t conversation() const { return conversation_; }
  void send(ByteSpan packet, int channel, std::uint32_t now);  // throws std::length_error beyond maxKcpPacket
  bool overfull() const;  // the other side takes less than it is sent, beyond all patience
  bool idle() const;      // the other side has all that it was sent

  void takeAtMost(std::size_t bytes) { most_ = bytes; }  // in a packet; the other side must not send longer ones
  void take(ByteSpan datagram, std::uint32_t now);       // what is not of this conversation is dropped
  struct Packet {
    int channel;
    ByteSpan bytes;  // valid until the next call here
  };
  std::optional<Packet> next();                          // to be called until there is none
  const std::string& broken() const { return broken_; }  // how the other side has left the protocol, if it has

  // Once a frame. A sign of life goes out when there was nothing to say for `quiet` ms, or ever.
  void flush(std::uint32_t now, std::uint32_t quiet, DatagramBatch& out, const Endpoint& to);
  std::uint32_t silence(std::uint32_t now) const;  // ms since the other side was heard

 private:
  struct Stream {
    Stream(KcpSender::Manner manner, std::uint32_t now)
        : out(manner, now), in(manner == KcpSender::Manner::Eager ? 256 : 512, now) {}
    void take(const KcpSegment& segment, std::uint32_t now);
    void flush(std::uint32_t conversation, std::uint32_t now, KcpPacker& packer);
    KcpSender out;
    KcpReceiver in;
  };
  Stream& bulk(std::uint32_t now) { return bulk_ ? *bulk_ : bulk_.emplace(KcpSender::Manner::Polite, now); }
  KcpSegment carrier(KcpCommand command, std::uint32_t now) const;
  std::optional<Packet> nextOrBroken();
  std::optional<ByteSpan> nextBulk();

  std::uint32_t conversation_;
  Stream ordered_;
  std::optional<Stream> bulk_;  // few connections need it
  std::vector<std::uint8_t> bulkMessage_;
  bool bulkComplete_ = false;
  std::size_t most_ = kKcpLongestPacket;
  RecyclingQueue<std::vector<std::uint8_t>> looseOut_, looseIn_;
  std::uint32_t looseSent_ = 0, looseSeen_ = 0;
  std::uint32_t heardAt_, spokeAt_;
  std::string broken_;
};
}  // namespace eng
