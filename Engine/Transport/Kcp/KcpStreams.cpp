/*
 * Divides one connection among loose packets, an ordered stream and a bulk stream that is made on
 * first use. Arriving datagrams go through take, which sorts segments by conversation number, and
 * next then hands out whole packets. Outgoing packets wait in queues until flush packs them into
 * datagrams. A breach of the protocol found by next ends in broken_ instead of an exception.
 */
#include "Engine/Transport/Kcp/KcpStreams.h"
#include <algorithm>
#include <utility>
#include "Engine/Base/Context.h"

namespace eng {
namespace {
constexpr std::size_t kMaxQueue = 8'000'000, kLooseWaiting = 64;
}  // namespace

std::size_t maxKcpPacket(int channel) {
  return channel == channel::kLoose  ? kKcpPayload
         : channel == channel::kBulk ? kKcpLongestPacket
                                     : kKcpFragments * kKcpPayload;
}

std::uint32_t kcpFrameTime() {
  // The detour over 64 bits lets the count wrap after some 49 days, where a direct cast of too
  // large a double would be undefined.
  return static_cast<std::uint32_t>(static_cast<std::uint64_t>(Context::current().clock.realTime * 1000));
}

// ---- one stream
void KcpStreams::Stream::take(const KcpSegment& s, std::uint32_t now) {
  out.takeNews(s, now);
  if (s.command == KcpCommand::Acknowledge)
    out.takeAcknowledgement(s, now);
  else if (s.command == KcpCommand::Data)
    in.take(s);
  else if (s.command == KcpCommand::AskWindow)
    in.askedForWindow();
}
void KcpStreams::Stream::flush(std::uint32_t conversation, std::uint32_t now, KcpPacker& packer) {
  KcpSegment carrier{.conversation = conversation, .time = now};
  // What the receiver has to report rides on the segments that follow; the count taken next tells
  // it afterwards whether any went out.
  in.describe(carrier);
  const int before = packer.segments();
  out.flush(now, carrier, packer);
  if (out.wantsWindow(now)) {
    carrier.command = KcpCommand::AskWindow;
    packer.add(carrier);
  }
  in.flush(now, carrier, packer.segments() > before, packer);
}

// ---- sending
void KcpStreams::send(ByteSpan packet, int channel, std::uint32_t now) {
  if (packet.size() > maxKcpPacket(channel))
    throw std::length_error("a packet of " + std::to_string(packet.size()) + " bytes is too long for channel " +
                            std::to_string(channel));
  if (channel == channel::kLoose) {
    if (looseOut_.size() < kLooseWaiting)
      refill(looseOut_.push(), packet);
  } else if (channel == channel::kBulk) {
    // Each piece spends one byte on a mark: 1 when more follow, 0 on the last. If kKcpPayload were
    // 5, a packet of 9 bytes would go as 4, 4 and 1.
    for (; packet.size() >= kKcpPayload; packet = packet.subspan(kKcpPayload - 1))
      bulk(now).out.sendPiece(1, packet.first(kKcpPayload - 1));
    bulk(now).out.sendPiece(0, packet);
  } else
    ordered_.out.send(packet);
}
bool KcpStreams::overfull() const {
  return ordered_.out.queued() > kMaxQueue || (bulk_ && bulk_->out.queued() > kMaxQueue);
}
bool KcpStreams::idle() const { return ordered_.out.idle() && looseOut_.empty() && (!bulk_ || bulk_->out.idle()); }

KcpSegment KcpStreams::carrier(KcpCommand command, std::uint32_t now) const {
  KcpSegment s{.conversation = conversation_, .command = command, .time = now};
  ordered_.in.describe(s);
  return s;
}
void KcpStreams::flush(std::uint32_t now, std::uint32_t quiet, DatagramBatch& out, const Endpoint& to) {
  KcpPacker packer(out, to);
  for (; !looseOut_.empty(); looseOut_.pop()) {
    KcpSegment s = carrier(KcpCommand::Loose, now);
    // Numbers start at 1, since the receiver begins at 0 and takes only later ones.
    s.number = ++looseSent_;
    s.data = looseOut_.front();
    packer.add(s);
  }
  ordered_.flush(conversation_, now, packer);
  if (bulk_)
    bulk_->flush(conversation_ + 1, now, packer);
  if (packer.segments() == 0 && kcpAfter(now, spokeAt_) >= static_cast<std::int32_t>(quiet))
    packer.add(carrier(KcpCommand::AskWindow, now));
  if (packer.segments() > 0)
    spokeAt_ = now;
}

// ---- receiving
void KcpStreams::take(ByteSpan datagram, std::uint32_t now) {
  while (!datagram.empty()) {
    const auto s = takeSegment(datagram);
    // Without its lowest bit the bulk stream's number equals the connection's: for 6, both 6 and 7
    // pass. The first unreadable or foreign segment ends the datagram, but those before it have
    // been taken.
    if (!s || (s->conversation & ~1u) != conversation_)
      return;
    heardAt_ = now;
    if (s->conversation != conversation_) {
      bulk(now).take(*s, now);
      continue;
    }
    ordered_.take(*s, now);
    if (s->command == KcpCommand::Loose && kcpAfter(s->number, looseSeen_) > 0) {  // nothing late, nothing twice
      looseSeen_ = s->number;
      refill(looseIn_.push(), s->data);
    }
  }
}
std::optional<KcpStreams::Packet> KcpStreams::next() {
  try {
    return nextOrBroken();
  } catch (const KcpBroken& e) {
    broken_ = e.what();
    return {};
  }
}
std::optional<KcpStreams::Packet> KcpStreams::nextOrBroken() {
  if (!looseIn_.empty()) {
    ByteSpan bytes = looseIn_.front();
    looseIn_.pop();
    return Packet{channel::kLoose, bytes};
  }
  if (const auto message = ordered_.in.next()) {
    if (message->size() > most_)
      throw KcpBroken("a packet is too long");
    return Packet{channel::kOrdered, *message};
  }
  if (const auto message = nextBulk())
    return Packet{channel::kBulk, *message};
  return {};
}
std::optional<ByteSpan> KcpStreams::nextBulk() {
  // The last message is dropped only now, because the caller's span pointed into it until this
  // call.
  if (std::exchange(bulkComplete_, false))
    bulkMessage_ = {};  // few are sent, and they are large
  while (bulk_) {
    const auto piece = bulk_->in.next();
    if (!piece)
      break;
    // The mark counts in piece->size(), hence the + 1: a message of exactly most_ bytes passes,
    // and a longer one is stopped before it is copied.
    if (piece->empty() || bulkMessage_.size() + piece->size() > most_ + 1)
      throw KcpBroken("a bulk packet is too long or has an empty piece");
    bulkMessage_.insert(bulkMessage_.end(), piece->begin() + 1, piece->end());
    if (piece->front() == 0) {
      bulkComplete_ = true;
      return bulkMessage_;
    }
  }
  return {};
}
std::uint32_t KcpStreams::silence(std::uint32_t now) const {
  // A now earlier than heardAt_ counts as 0 and not as a huge unsigned number.
  return static_cast<std::uint32_t>(std::max(0, kcpAfter(now, heardAt_)));
}
}  // namespace eng
