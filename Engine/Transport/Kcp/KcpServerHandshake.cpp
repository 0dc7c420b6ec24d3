/*
 * Decides for each datagram whose it is, and lets new clients in by steps. A Hello is answered
 * with a Cookie that holds the proof, so nothing is stored yet. A Connect that brings the proof
 * back gets a conversation and a place in halfOpen_. The first datagram with that conversation
 * moves the client to players_ and reports it as Opened. From then on its datagrams pass through
 * as Data, until it leaves, is forgotten or is pushed out by another.
 */
#include "Engine/Transport/Kcp/KcpServerHandshake.h"
#include <algorithm>

namespace eng {
namespace {
constexpr std::int32_t kHalfOpenTime = 2000, kCookieTime = 10'000;
constexpr std::int32_t kAcceptAgain = 50;  // a client asks every 100 ms; what comes more often is a replay
// A bucket and not a count per ms: a thousand players may knock in the same one after a restart.
constexpr double kAnswersPerMs = 20, kMostAnswers = 2000;

std::array<std::uint8_t, 18> key(const Endpoint& e) {
  std::array<std::uint8_t, 18> bytes;
  std::ranges::copy(e.ip, bytes.begin());
  writeAt(bytes, 16, e.port);
  return bytes;
}
}  // namespace

std::size_t KcpServerHandshake::Hash::operator()(const Endpoint& e) const { return hash(key(e)); }

// Binds a cookie to address, nonce and time: 18 bytes of key, 8 of nonce and 4 of time make the
// 30. connect() computes it again and compares, so any change to one of them makes the cookie
// worthless.
std::uint64_t KcpServerHandshake::proof(const Endpoint& from, std::uint64_t nonce, std::uint32_t time) const {
  std::array<std::uint8_t, 30> bytes;
  std::ranges::copy(key(from), bytes.begin());
  writeAt(bytes, 18, nonce);
  writeAt(bytes, 26, time);
  return secret_(bytes);
}
// The lowest bit is cleared because take() ignores it when it compares. A drawn 7 becomes 6; a
// drawn 1 becomes 0, which would mean a control datagram, so the next is drawn.
std::uint32_t KcpServerHandshake::newConversation() {  // even, not 0, and hard to guess
  for (;;) {
    std::array<std::uint8_t, 8> bytes;
    writeAt(bytes, 0, ++drawn_);
    if (const auto drawn = static_cast<std::uint32_t>(secret_(bytes)) & ~1u)
      return drawn;
  }
}
// Hello and Leave draw from the same bucket. It gains 20 answers per ms up to 2000: empty, it
// holds 100 after 5 ms and is full after 100 ms.
bool KcpServerHandshake::mayAnswer(std::uint32_t now) {
  answers_ = std::min(kMostAnswers, answers_ + (now - answeredAt_) * kAnswersPerMs);
  answeredAt_ = now;
  if (answers_ < 1)
    return false;
  --answers_;
  return true;
}

void KcpServerHandshake::take(const Endpoint& from, ByteSpan datagram, std::uint32_t now, KcpArrivals& in,
                              DatagramBatch& answers) {
  if (datagram.size() < kKcpHead)
    return;
  // With the lowest bit off, 42 and 43 both belong to conversation 42, and 0 or 1 marks a control
  // datagram. An address that has a player but sends an unknown conversation gets no answer.
  if (const std::uint32_t conversation = readAt<std::uint32_t>(datagram, 0) & ~1u) {
    if (auto it = players_.find(from); it != players_.end() && it->second.conversation == conversation)
      in.add({.kind = KcpArrival::Kind::Data,
              .connection = it->second.connection,
              .conversation = conversation,
              .from = from},
             datagram);
    else if (auto attempt = halfOpen_.find(from);
             attempt != halfOpen_.end() && attempt->second.conversation == conversation)
      open(attempt, datagram, in, answers);
    else if (it == players_.end())
      tellStranger(from, datagram, now, answers);
    return;
  }
  const auto control = KcpControl::in(datagram);
  if (!control)
    return;
  if (control->step == KcpStep::Connect)
    connect(from, *control, now, answers);
  else if (control->step == KcpStep::Leave || control->step == KcpStep::Left)
    leave(from, *control, now, in, answers);
  else if (control->step == KcpStep::Hello && mayAnswer(now))
    answers.add(
        from,
        KcpControl{
            .step = KcpStep::Cookie, .nonce = control->nonce, .number = now, .proof = proof(from, control->nonce, now)}
            .bytes());
}

void KcpServerHandshake::connect(const Endpoint& from, const KcpControl& asked, std::uint32_t now,
                                 DatagramBatch& answers) {
  const std::int32_t age = kcpAfter(now, asked.number);
  // asked.number is this server's own time from the cookie, so the age needs no agreement between
  // clocks.
  if (age < 0 || age > kCookieTime || asked.proof != proof(from, asked.nonce, asked.number))
    return;
  expire(now);
  std::uint32_t conversation = 0;
  for (Table* table : {&players_, &halfOpen_})
    if (auto it = table->find(from); it != table->end()) {
      // The same nonce means the same attempt, so it gets the same conversation again, at most
      // once in 50 ms. Another nonce with a newer cookie starts a new attempt; a player already at
      // this address stays until open() replaces it.
      if (it->second.nonce == asked.nonce) {  // our answer got lost, or its request came twice
        if (kcpAfter(now, it->second.acceptedAt) < kAcceptAgain)
          return;
        it->second.acceptedAt = now;
        conversation = it->second.conversation;
      } else if (kcpAfter(asked.number, it->second.cookieTime) <= 0)
        return;  // one that comes late must not push out a newer one
    }
  if (conversation == 0) {
    conversation = newConversation();
    halfOpen_[from] = {0, conversation, asked.nonce, asked.number, now};
    // Each entry of halfOpen_ has one here with the same conversation, which lets the loop below
    // end. The reverse does not hold: opened or replaced attempts leave theirs behind.
    waiting_.push_back({from, conversation, now});
    while (halfOpen_.size() > mostHalfOpen_)
      forgetOldest();
  }
  answers.add(from, KcpControl{.step = KcpStep::Accept, .nonce = asked.nonce, .number = conversation}.bytes());
}
// The first datagram of a conversation: the client knows that it is in. While its network has too many strangers it
// waits, half open, and asks again.
void KcpServerHandshake::open(Table::iterator attempt, ByteSpan datagram, KcpArrivals& in, DatagramBatch& answers) {
  // A copy, since erasing the attempt destroys its key.
  const Endpoint from = attempt->first;
  if (strangers_.full(from))
    return;
  Player player = attempt->second;
  halfOpen_.erase(attempt);
  if (auto before = players_.find(from); before != players_.end())
    end(before, in);
  player.connection = ++lastConnection_;
  // Whoever has to make room is still in players_, because remove() takes a player out of both.
  // Its conversation must be read before end() erases it.
  if (const auto gone = strangers_.enter({player.connection, from})) {
    const auto its = players_.find(gone->from);
    answers.add(
        gone->from,
        KcpControl{.step = KcpStep::Leave, .why = ConnectionEnd::Refused, .number = its->second.conversation}.bytes());
    end(its, in);
  }
  players_.emplace(from, player);
  KcpArrival arrival{.kind = KcpArrival::Kind::Opened,
                     .connection = player.connection,
                     .conversation = player.conversation,
                     .from = from};
  // Opened goes first, so that the connection exists when the same datagram follows as its first
  // data.
  in.add(arrival);
  arrival.kind = KcpArrival::Kind::Data;
  in.add(arrival, datagram);
}
void KcpServerHandshake::end(Table::iterator player, KcpArrivals& in) {
  in.add({.kind = KcpArrival::Kind::Left,
          .connection = player->second.connection,
          .conversation = player->second.conversation,
          .from = player->first});
  remove(player);
}
void KcpServerHandshake::leave(const Endpoint& from, const KcpControl& said, std::uint32_t now, KcpArrivals& in,
                               DatagramBatch& answers) {
  // Answered before the lookup, so a client that repeats its Leave because our answer got lost
  // still hears Left. A Left is never answered, or two sides could go on for ever.
  if (said.step == KcpStep::Leave && mayAnswer(now))
    answers.add(from, KcpControl{.step = KcpStep::Left, .number = said.number}.bytes());
  const auto it = find(from, said.number);
  if (it == players_.end())
    return;
  in.add({.kind = KcpArrival::Kind::Left,
          .why = said.why,
          .connection = it->second.connection,
          .conversation = said.number,
          .from = from});
  remove(it);
}
// Data of a conversation that is over, or that another run of this server had: its client need not wait for its own
// time-out.
void KcpServerHandshake::tellStranger(const Endpoint& from, ByteSpan datagram, std::uint32_t now,
                                      DatagramBatch& answers) {
  const bool plausible = datagram[4] >= static_cast<std::uint8_t>(KcpCommand::Data) &&
                         datagram[4] <= static_cast<std::uint8_t>(KcpCommand::Loose);
  // At most one such answer per ms, for all addresses together. Reading byte 4 relies on take()
  // having checked the length.
  if (!plausible || now == strangerAt_)
    return;
  strangerAt_ = now;
  answers.add(from, KcpControl{.step = KcpStep::Leave,
                               .why = ConnectionEnd::TimedOut,
                               .number = readAt<std::uint32_t>(datagram, 0) & ~1u}
                        .bytes());
}

KcpServerHandshake::Table::iterator KcpServerHandshake::find(const Endpoint& at, std::uint32_t conversation) {
  const auto it = players_.find(at);
  return it != players_.end() && it->second.conversation == conversation ? it : players_.end();
}
void KcpServerHandshake::remove(Table::iterator player) {
  strangers_.leave(player->second.connection);
  players_.erase(player);
}
void KcpServerHandshake::admit(const Endpoint& at, std::uint32_t conversation) {
  if (const auto it = find(at, conversation); it != players_.end())
    strangers_.leave(it->second.connection);
}
// The conversation must match too, or a late call would remove a newer player at the same address.
void KcpServerHandshake::forget(const Endpoint& at, std::uint32_t conversation) {
  if (const auto it = find(at, conversation); it != players_.end())
    remove(it);
}
// Counted from when the attempt began: a repeated Connect renews acceptedAt but not `since`, so
// waiting_ stays in order of time.
void KcpServerHandshake::expire(std::uint32_t now) {
  while (!waiting_.empty() && kcpAfter(now, waiting_.front().since) > kHalfOpenTime)
    forgetOldest();
}
// The entry may be stale. If the client has begun a newer attempt, the conversations differ and
// that attempt stays.
void KcpServerHandshake::forgetOldest() {
  const Waiting oldest = waiting_.front();
  waiting_.pop_front();
  if (auto it = halfOpen_.find(oldest.from); it != halfOpen_.end() && it->second.conversation == oldest.conversation)
    halfOpen_.erase(it);
}
}  // namespace eng
