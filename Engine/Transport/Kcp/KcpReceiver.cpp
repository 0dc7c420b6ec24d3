/*
 * Puts segments back in order and joins their pieces into messages. take() files each segment by
 * its number in a ring of slots, next() empties the ring from expected_ onwards, and flush() sends
 * the acknowledgements that take() has noted.
 */
#include "Engine/Transport/Kcp/KcpReceiver.h"
#include <utility>

namespace eng {
void KcpReceiver::take(const KcpSegment& s) {
  const std::int32_t ahead = kcpAfter(s.number, expected_);
  // A segment beyond the ring would fall into a slot that is still needed, so it is dropped
  // without an acknowledgement.
  if (ahead >= static_cast<std::int32_t>(slots_.size()))
    return;
  // Done before old segments are left out: a repeated one may mean that its acknowledgement was
  // lost.
  if (latest_.times == 0 || kcpAfter(s.time, latest_.time) >= 0)
    latest_ = {s.number, s.time, 1};
  if (ahead < 0)
    return;
  // The mask needs a power of two: with 8 slots, number 10 goes into slot 2.
  Slot& slot = slots_[s.number & (slots_.size() - 1)];
  if (!slot.full) {
    slot.full = true;
    slot.fragment = s.fragment;
    refill(slot.data, s.data);
  }
  if (behindGap_.size() < 4 * slots_.size())
    behindGap_.push_back({s.number, s.time, 2});  // twice, since while a gap is open nothing else tells of these
}

std::optional<ByteSpan> KcpReceiver::next() {
  for (;;) {
    Slot& slot = slots_[expected_ & (slots_.size() - 1)];
    if (!slot.full)
      return {};
    // Pieces count down to 0: after fragment 2, missing_ is 2 and only fragment 1 may follow.
    if (missing_ > 0 && slot.fragment != missing_ - 1)
      throw KcpBroken("the pieces of a message do not follow one another");
    slot.full = false;
    ++expected_;
    if (missing_ == 0) {
      // A message of one piece is returned straight from its slot, without a copy.
      if (slot.fragment == 0)
        return slot.data;
      message_.clear();
    }
    if (message_.size() + slot.data.size() > kKcpFragments * kKcpPayload)
      throw KcpBroken("a message is too long");
    message_.insert(message_.end(), slot.data.begin(), slot.data.end());
    missing_ = slot.fragment;
    if (missing_ == 0)
      return message_;
  }
}

void KcpReceiver::flush(std::uint32_t now, KcpSegment carrier, bool othersGo, KcpPacker& out) {
  const auto tell = [&](const News& n) {
    carrier.command = KcpCommand::Acknowledge;
    carrier.number = n.number;
    carrier.time = n.time;
    out.add(carrier);
  };
  std::erase_if(behindGap_, [&](News& n) {
    if (kcpAfter(n.number, expected_) < 0)
      return true;
    tell(n);
    return --n.times == 0;
  });
  // If other segments go anyway, this is told at most every 100 ms; the exchange forgets it even
  // when it isn't told.
  if (std::exchange(latest_.times, 0) > 0 && (!othersGo || kcpAfter(now, toldAt_) >= 100)) {
    tell(latest_);
    toldAt_ = now;
  }
  if (std::exchange(askedForWindow_, false)) {
    carrier.command = KcpCommand::TellWindow;
    carrier.number = 0;
    carrier.time = now;
    out.add(carrier);
  }
}
}  // namespace eng
