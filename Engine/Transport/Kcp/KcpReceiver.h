// The receiving half of a reliable stream: puts segments in order and messages together, and says what has arrived.
#pragma once
#include "Engine/Transport/Kcp/KcpSegment.h"

namespace eng {
class KcpReceiver {
 public:
  KcpReceiver(std::size_t window, std::uint32_t now) : slots_(window), toldAt_(now) {}

  void take(const KcpSegment& data);
  void askedForWindow() { askedForWindow_ = true; }
  // The next message, valid until the next call here; throws KcpBroken. To be called until there is none.
  std::optional<ByteSpan> next();

  void describe(KcpSegment& carrier) const {
    carrier.window = static_cast<std::uint16_t>(slots_.size());
    carrier.expected = expected_;
  }
  // Acknowledges. Where other segments of this stream go out anyway, they tell most of it.
  void flush(std::uint32_t now, KcpSegment carrier, bool othersGo, KcpPacker& out);

 private:
  struct Slot {
    std::vector<std::uint8_t> data;
    std::uint8_t fragment = 0;
    bool full = false;
  };
  struct News {  // an acknowledgement to be sent
    std::uint32_t number, time;
    int times;
  };
  std::vector<Slot> slots_;  // a power of two; a segment stands at its number
  std::uint32_t expected_ = 0;
  std::vector<std::uint8_t> message_;  // of several segments
  int missing_ = 0;                    // segments of it
  std::vector<News> behindGap_;
  News latest_{};
  std::uint32_t toldAt_;
  bool askedForWindow_ = false;
};
}  // namespace eng
