// The sending half of a reliable stream: cuts messages into segments and repeats each until it is acknowledged.
//
// Ordered play data must arrive soon whatever it costs, so its small segments ride again in the next frame's datagram
// before anyone misses them, until the line has lost nothing for half a minute; the first loss brings that back. Bulk
// data is polite: it sends each segment once and slows down as soon as a queue forms on the line.
#pragma once
#include "Engine/Transport/Kcp/KcpRoundTrips.h"
#include "Engine/Transport/Kcp/KcpSegment.h"
#include "Engine/Transport/RecyclingQueue.h"

namespace eng {
class KcpSender {
 public:
  enum class Manner { Eager, Polite };
  KcpSender(Manner manner, std::uint32_t now);

  void send(ByteSpan message);                        // of at most kKcpFragments segments
  void sendPiece(std::uint8_t first, ByteSpan rest);  // one segment: a byte, then the rest
  std::size_t queued() const { return queuedBytes_; }
  bool idle() const { return oldest_ == next_ && queue_.empty(); }  // all has been acknowledged

  void takeNews(const KcpSegment& any, std::uint32_t now);  // what every segment of the other side tells
  void takeAcknowledgement(const KcpSegment& segment, std::uint32_t now);

  // Adds what has to go out now. `carrier` has all that is the same in each segment of this stream.
  void flush(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out);
  bool wantsWindow(std::uint32_t now);  // the other side takes nothing: ask now and then, or both wait for ever

 private:
  struct Slot {
    std::vector<std::uint8_t> data;
    std::uint32_t sent = 0;
    std::uint32_t first = 0;              // when it was sent first
    std::uint32_t due = 0, patience = 0;  // due `patience` ms after it was last sent; both without ownDelay_
    std::uint8_t fragment = 0;
    int copies = 0;  // still to be sent unasked
    int eager = 0;   // sent because the acknowledgement was overdue
    bool acknowledged = false;
  };
  struct Queued {
    std::uint8_t fragment = 0;
    std::vector<std::uint8_t> data;
  };
  Slot& slot(std::uint32_t number) { return slots_[number & (slots_.size() - 1)]; }
  void enqueue(std::uint8_t fragment, ByteSpan data);
  void acknowledge(Slot& slot);
  void adaptCopies();
  void adaptPace();
  void repeat(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out);
  bool isDueAgain(Slot& slot, std::uint32_t now, bool quiet);
  void sendNew(std::uint32_t now, const KcpSegment& carrier, KcpPacker& out);
  void makeRoom();
  void emit(std::uint32_t number, std::uint32_t now, const KcpSegment& carrier, KcpPacker& out);

  const bool polite_;
  KcpRoundTrips roundTrips_;
  // A segment stands at its number. As many as were ever under way at once, rounded up to a power of two.
  std::vector<Slot> slots_ = std::vector<Slot>(8);
  std::uint32_t oldest_ = 0, next_ = 0, underWay_ = 0, remoteWindow_ = 128;
  RecyclingQueue<Queued> queue_;
  std::size_t queuedBytes_ = 0;
  std::uint32_t heardAt_, flushedAt_, probedAt_, askedAt_;
  std::uint32_t ownDelay_ = 0;    // ms that frames of this side took too long, which says nothing about the line
  std::uint32_t newestSeen_ = 0;  // when the latest segment that has arrived over there was sent
  bool anySeen_ = false;

  int copies_ = 1;             // of each small segment, unasked
  double lateShare_ = 0.0025;  // of segments of which all copies got lost: about the square of the line's loss
  int overdueNow_ = 0;

  double pace_ = 16;  // segments under way at most, when polite
  bool starting_ = true, held_ = false;
  std::uint32_t lost_ = 0, arrived_ = 0;  // in the present round
};
}  // namespace eng
