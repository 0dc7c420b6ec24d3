#include "Engine/Transport/Kcp/KcpSender.h"
#include <algorithm>
#include <utility>

namespace eng {
namespace {
struct Limits {
  std::uint32_t window;  // segments under way, with those that wait behind a lost one
  std::uint32_t burst;   // new segments a flush
};
constexpr Limits kEager{256, 32}, kPolite{512, 128};

constexpr std::size_t kSmall = 400;       // bytes up to which a segment is repeated unasked
constexpr std::uint32_t kNextFrame = 12;  // ms between copies, so that they ride in different datagrams
constexpr std::int32_t kOvertaken = 10;   // ms by which a later segment may overtake one that is not lost
constexpr double kOverdue = 5;            // ms after which an acknowledgement is missed
constexpr int kMostEager = 4;             // copies of one segment whose acknowledgement is overdue,
constexpr int kMostOverdue = 2;           // for so many segments a flush, the oldest:
constexpr std::size_t kCopyBytes = 2400;  // without these brakes a thin line collapses
constexpr int kMostCopies = 3;
constexpr double kMemory = 1.0 / 512;       // weight of one segment in the share of late ones
constexpr std::int32_t kLongestFrame = 35;  // ms; what a frame takes beyond is this side's own fault

constexpr double kNoLoss = 0.0008;  // what is left of the share after half a minute without one

constexpr std::uint32_t kQueue = 30;  // ms of queue on the line that polite data allows itself
constexpr double kLossy = 0.4;        // share of lost segments that is no longer the line's usual loss
constexpr double kLeastPace = 8;
}  // namespace

KcpSender::KcpSender(Manner manner, std::uint32_t now)
    : polite_(manner == Manner::Polite),
      roundTrips_(polite_ ? 1 : 4, now),
      heardAt_(now),
      flushedAt_(now),
      probedAt_(now),
      askedAt_(now) {}

void KcpSender::enqueue(std::uint8_t fragment, ByteSpan data) {
  Queued& q = queue_.push();
  q.fragment = fragment;
  refill(q.data, data);
  queuedBytes_ += data.size();
}
void KcpSender::send(ByteSpan message) {
  while (message.size() > kKcpPayload) {
    enqueue(static_cast<std::uint8_t>((message.size() - 1) / kKcpPayload), message.first(kKcpPayload));
    message = message.subspan(kKcpPayload);
  }
  enqueue(0, message);
}
void KcpSender::sendPiece(std::uint8_t first, ByteSpan rest) {
  enqueue(0, {&first, 1});
  std::vector<std::uint8_t>& data = queue_.back().data;
  data.insert(data.end(), rest.begin(), rest.end());
  queuedBytes_ += rest.size();
}

// ---- what the other side tells
void KcpSender::takeNews(const KcpSegment& any, std::uint32_t now) {
  remoteWindow_ = any.window;
  heardAt_ = now;
  if (kcpAfter(any.expected, next_) <= 0)
    for (; kcpAfter(any.expected, oldest_) > 0; ++oldest_)
      acknowledge(slot(oldest_));
}
void KcpSender::takeAcknowledgement(const KcpSegment& s, std::uint32_t now) {
  const std::int32_t roundTrip = kcpAfter(now, s.time);
  if (roundTrip >= 0 && roundTrip < 60'000) {
    if (roundTrips_.measured(static_cast<std::uint32_t>(roundTrip), now) && polite_)
      adaptPace();
    if (!std::exchange(anySeen_, true) || kcpAfter(s.time, newestSeen_) > 0)
      newestSeen_ = s.time;
  }
  if (kcpAfter(s.number, oldest_) >= 0 && kcpAfter(s.number, next_) < 0)
    acknowledge(slot(s.number));
  while (oldest_ != next_ && slot(oldest_).acknowledged)
    ++oldest_;
}
void KcpSender::acknowledge(Slot& s) {
  if (std::exchange(s.acknowledged, true))
    return;
  --underWay_;
  ++arrived_;
  if (s.data.size() <= kSmall)
    adaptCopies();
}
void KcpSender::adaptCopies() {
  lateShare_ -= lateShare_ * kMemory;
  const int wanted = (lateShare_ > kNoLoss) + (lateShare_ > 0.012) + (lateShare_ > 0.04);
  if (wanted > copies_ || lateShare_ < 0.006)
    copies_ = std::min(wanted, kMostCopies);
}
void KcpSender::adaptPace() {
  if (lost_ + arrived_ < 20)
    return;
  const bool queues = roundTrips_.queue() > kQueue;
  if (queues || lost_ > kLossy * (lost_ + arrived_)) {
    pace_ = std::max(kLeastPace, pace_ * 0.7);
    starting_ &= !queues;
  } else if (held_)
    pace_ = std::min<double>(kPolite.window, pace_ * (starting_ ? 2 : 1.1));
  lost_ = arrived_ = 0;
  held_ = false;
}

// ---- what goes out
void KcpSender::flush(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out) {
  ownDelay_ += static_cast<std::uint32_t>(std::max(0, kcpAfter(now, std::exchange(flushedAt_, now)) - kLongestFrame));
  repeat(now, carrier, out);
  sendNew(now, carrier, out);
}
void KcpSender::repeat(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out) {
  const std::uint32_t patience = std::max(300u, 2 * roundTrips_.resendTime());
  const bool silent = kcpAfter(now, heardAt_) > static_cast<std::int32_t>(patience);
  std::size_t budget = polite_ ? kPolite.window * kKcpDatagram : kCopyBytes;
  if (silent) {  // perhaps the line is dead: only try it
    budget = kcpAfter(now, probedAt_) >= 100 ? kKcpDatagram : 0;
    if (budget > 0)
      probedAt_ = now;
  }
  const bool quiet = roundTrips_.crowded(now);
  overdueNow_ = 0;
  for (std::uint32_t number = oldest_; number != next_; ++number) {
    Slot& s = slot(number);
    if (s.acknowledged)
      continue;
    if (budget < s.data.size() + kKcpHead)
      return;  // the oldest first: nothing behind it can be delivered before
    if (!isDueAgain(s, now, quiet))
      continue;
    budget -= s.data.size() + kKcpHead;
    emit(number, now, carrier, out);
    if (quiet && !polite_)
      return;
  }
}
bool KcpSender::isDueAgain(Slot& s, std::uint32_t now, bool quiet) {
  const bool small = s.data.size() <= kSmall && !polite_ && !quiet;
  const std::uint32_t waited = now - ownDelay_;
  const bool late = kcpAfter(waited, s.due) >= 0;
  if (late || (anySeen_ && kcpAfter(newestSeen_, s.sent) > kOvertaken)) {  // lost
    s.patience = late ? std::min(1000u, s.patience * 3 / 2) : roundTrips_.resendTime();
    s.copies = small ? copies_ : 0;
    ++lost_;
    return true;
  }
  if (!small || kcpAfter(now, s.sent) < static_cast<std::int32_t>(kNextFrame))
    return false;
  if (roundTrips_.known() && s.eager < kMostEager && overdueNow_ < kMostOverdue &&
      kcpAfter(waited, s.first) > roundTrips_.roundTrip() + std::max(kOverdue, 2 * roundTrips_.deviation())) {
    if (++s.eager == 2)
      lateShare_ += kMemory;
    ++overdueNow_;
    return true;
  }
  return s.copies > 0 && s.copies-- > 0;
}
void KcpSender::sendNew(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out) {
  // The other side's window counts from the oldest gap; our own limit only what is under way, or each lost segment
  // would stop the flow for a round trip.
  const std::uint32_t window = polite_ ? kPolite.window : kEager.window;
  const std::uint32_t room = std::min(window, remoteWindow_);
  const std::uint32_t limit = polite_ ? static_cast<std::uint32_t>(pace_) : window;
  const std::uint32_t burst = polite_ ? kPolite.burst : kEager.burst;
  for (std::uint32_t n = 0; n < burst && !queue_.empty() && next_ - oldest_ < room && underWay_ < limit; ++n) {
    makeRoom();
    Slot& s = slot(next_);
    Queued& q = queue_.front();
    s.data.swap(q.data);
    queuedBytes_ -= s.data.size();
    s.fragment = q.fragment;
    s.first = now - ownDelay_;
    s.patience = roundTrips_.resendTime();
    s.copies = s.data.size() <= kSmall && !polite_ && !roundTrips_.crowded(now) ? copies_ : 0;
    s.eager = 0;
    s.acknowledged = false;
    queue_.pop();
    ++underWay_;
    emit(next_++, now, carrier, out);
  }
  held_ |= !queue_.empty() && underWay_ >= limit;
}
void KcpSender::makeRoom() {
  if (next_ - oldest_ < slots_.size())
    return;
  std::vector<Slot> more(slots_.size() * 2);
  for (std::uint32_t number = oldest_; number != next_; ++number)
    more[number & (more.size() - 1)] = std::move(slot(number));
  slots_ = std::move(more);
}
void KcpSender::emit(std::uint32_t number, std::uint32_t now, const KcpSegment& carrier, KcpPacker& out) {
  Slot& s = slot(number);
  s.sent = now;
  s.due = now - ownDelay_ + s.patience;
  KcpSegment segment = carrier;
  segment.command = KcpCommand::Data;
  segment.fragment = s.fragment;
  segment.time = now;
  segment.number = number;
  segment.data = s.data;
  out.add(segment);
}
bool KcpSender::wantsWindow(std::uint32_t now) {
  if (remoteWindow_ > 0 || queue_.empty() || kcpAfter(now, askedAt_) < 200)
    return false;
  askedAt_ = now;
  return true;
}
}  // namespace eng
