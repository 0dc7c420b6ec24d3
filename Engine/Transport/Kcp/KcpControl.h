// The datagrams that begin and end a connection: always 32 bytes, in a conversation 0 that no connection has.
#pragma once
#include <algorithm>
#include "Engine/Transport/Kcp/KcpSegment.h"
#include "Engine/Transport/Transport.h"

namespace eng {
enum class KcpStep : std::uint8_t {
  Hello = 1,    // client: nonce
  Cookie = 2,   // server: nonce, number = its time, proof
  Connect = 3,  // client: the cookie's contents
  Accept = 4,   // server: nonce, number = conversation
  Leave = 5,    // either: number = conversation, why
  Left = 6,     // the answer: number = conversation
};

struct KcpControl {
  KcpStep step{};
  ConnectionEnd why{};
  std::uint64_t nonce = 0;
  std::uint32_t number = 0;
  std::uint64_t proof = 0;

  static constexpr std::size_t kSize = 32;
  std::array<std::uint8_t, kSize> bytes() const {
    std::array<std::uint8_t, kSize> to{};
    writeAt(to, 4, kProtocol);
    writeAt(to, 8, step);
    writeAt(to, 9, why);
    writeAt(to, 12, nonce);
    writeAt(to, 20, number);
    writeAt(to, 24, proof);
    return to;
  }
  static std::optional<KcpControl> in(ByteSpan from) {
    if (from.size() != kSize || readAt<std::uint32_t>(from, 0) != 0 || readAt<std::uint32_t>(from, 4) != kProtocol)
      return {};
    const auto why = std::min(from[9], static_cast<std::uint8_t>(ConnectionEnd::Unreachable));
    return KcpControl{KcpStep{from[8]}, ConnectionEnd{why}, readAt<std::uint64_t>(from, 12),
                      readAt<std::uint32_t>(from, 20), readAt<std::uint64_t>(from, 24)};
  }

 private:
  static constexpr std::uint32_t kProtocol = 0x31'50'44'55;  // "UDP1"
};
}  // namespace eng
