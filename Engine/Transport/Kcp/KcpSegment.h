// The pieces that reliable UDP sends. A datagram holds one or more, one behind the other; README.md has the bytes.
#pragma once
#include <cstring>
#include <optional>
#include <stdexcept>
#include "Engine/Transport/Endpoint.h"
#include "Engine/Transport/RecyclingQueue.h"

namespace eng {
using ByteSpan = std::span<const std::uint8_t>;

enum class KcpCommand : std::uint8_t { Data = 81, Acknowledge = 82, AskWindow = 83, TellWindow = 84, Loose = 85 };

inline constexpr std::size_t kKcpDatagram = 1200;  // passes every network of today in one piece
inline constexpr std::size_t kKcpHead = 24;
inline constexpr std::size_t kKcpPayload = kKcpDatagram - kKcpHead;
inline constexpr std::size_t kKcpFragments = 255;

struct KcpSegment {
  std::uint32_t conversation = 0;
  KcpCommand command{};
  std::uint8_t fragment = 0;   // how many more belong to the message
  std::uint16_t window = 0;    // segments that the sender of this one can still take
  std::uint32_t time = 0;      // ms of its sender; an acknowledgement returns it
  std::uint32_t number = 0;    // its place in the stream, or that of the segment which it acknowledges
  std::uint32_t expected = 0;  // everything before has arrived
  ByteSpan data{};
};

struct KcpBroken : std::runtime_error {  // the other side does not keep to the protocol
  using std::runtime_error::runtime_error;
};

// How far `a` is after `b`. Times and numbers wrap.
inline std::int32_t kcpAfter(std::uint32_t a, std::uint32_t b) { return static_cast<std::int32_t>(a - b); }

// Little-endian, as all machines are that we run on.
template <class T>
T readAt(ByteSpan bytes, std::size_t at) {
  T value;
  std::memcpy(&value, bytes.data() + at, sizeof value);
  return value;
}
template <class T>
void writeAt(std::span<std::uint8_t> bytes, std::size_t at, T value) {
  std::memcpy(bytes.data() + at, &value, sizeof value);
}

// Takes the first segment off a datagram; nothing when the rest is none.
std::optional<KcpSegment> takeSegment(ByteSpan& datagram);

// Packs segments for one peer into as few datagrams as they fit in.
class KcpPacker {
 public:
  KcpPacker(DatagramBatch& out, const Endpoint& to) : out_(out), to_(to) {}
  void add(const KcpSegment& segment);
  int segments() const { return segments_; }

 private:
  DatagramBatch& out_;
  Endpoint to_;
  std::size_t used_ = kKcpDatagram;  // of the last datagram
  int segments_ = 0;
};
}  // namespace eng
