/*
 * Turns received bytes into segments and segments into datagrams, with a head of 24 bytes at fixed
 * offsets. takeSegment cuts one segment off the front and leaves the rest for the next call.
 * KcpPacker extends the last datagram of its batch, so nobody else may add to that batch between
 * its calls.
 */
#include "Engine/Transport/Kcp/KcpSegment.h"

namespace eng {
std::optional<KcpSegment> takeSegment(ByteSpan& datagram) {
  if (datagram.size() < kKcpHead)
    return {};
  const auto length = readAt<std::uint32_t>(datagram, 20);
  // Subtracted here, since kKcpHead + length could wrap where size_t has 32 bits.
  if (length > datagram.size() - kKcpHead)
    return {};
  const KcpSegment segment{.conversation = readAt<std::uint32_t>(datagram, 0),
                           .command = KcpCommand{datagram[4]},
                           .fragment = datagram[5],
                           .window = readAt<std::uint16_t>(datagram, 6),
                           .time = readAt<std::uint32_t>(datagram, 8),
                           .number = readAt<std::uint32_t>(datagram, 12),
                           .expected = readAt<std::uint32_t>(datagram, 16),
                           .data = datagram.subspan(kKcpHead, length)};
  datagram = datagram.subspan(kKcpHead + length);
  return segment;
}

void KcpPacker::add(const KcpSegment& s) {
  std::array<std::uint8_t, kKcpHead> head;
  writeAt(head, 0, s.conversation);
  writeAt(head, 4, s.command);
  writeAt(head, 5, s.fragment);
  writeAt(head, 6, s.window);
  writeAt(head, 8, s.time);
  writeAt(head, 12, s.number);
  writeAt(head, 16, s.expected);
  writeAt(head, 20, static_cast<std::uint32_t>(s.data.size()));
  const std::size_t size = kKcpHead + s.data.size();
  // used_ starts at 1200, so the first segment opens a datagram.
  if (used_ + size > kKcpDatagram) {
    out_.add(to_, head);
    used_ = 0;
  } else
    out_.extendLast(head);
  out_.extendLast(s.data);
  used_ += size;
  ++segments_;
}
}  // namespace eng
