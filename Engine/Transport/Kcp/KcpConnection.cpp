/*
 * Ends a connection and lets the other side know: end() keeps the first reason, and flush() first
 * gives the streams time to empty, then repeats the farewell until it is answered or was sent ten
 * times.
 */
#include "Engine/Transport/Kcp/KcpConnection.h"

namespace eng {
void KcpConnection::end(ConnectionEnd why, std::uint32_t now, std::string failure) {
  if (ended_)
    return;
  ended_ = true;
  why_ = why;
  failure_ = std::move(failure);
  endedAt_ = tellAt_ = now;
}
void KcpConnection::otherSideLeft(ConnectionEnd why, std::uint32_t now) {
  end(why, now, why == ConnectionEnd::Left ? "" : std::string("the other side says: ") + nameOf(why));
  // Set even if this side had ended before, since it stops the farewells.
  otherSideKnows_ = true;
}
void KcpConnection::endIfSilent(std::uint32_t now) {
  if (streams_.silence(now) > kKcpPatience)
    end(ConnectionEnd::TimedOut, now, "nothing was heard for 10 seconds");
}

void KcpConnection::flush(std::uint32_t now, std::uint32_t quiet, DatagramBatch& out) {
  if (!ended_ && streams_.overfull())
    end(ConnectionEnd::TooMuchData, now, "the other side takes less than it is sent");
  // After the first farewell no more data follows, even if the second isn't over.
  if (!ended_ || (told_ == 0 && !streams_.idle() && kcpAfter(now, endedAt_) < 1000))
    return streams_.flush(now, quiet, out, other_);
  if (otherSideKnows_ || kcpAfter(now, tellAt_) < 0)
    return;
  tellAt_ = now + 50;
  tell(out);
  // Ten farewells at least 50 ms apart take about half a second; then the other side counts as
  // told.
  otherSideKnows_ = ++told_ == 10;
}
void KcpConnection::flushLast(std::uint32_t now, DatagramBatch& out) {
  if (otherSideKnows_)
    return;
  streams_.flush(now, kKcpSignOfLife, out, other_);
  // No answer can be awaited here, so copies make up for a lost datagram.
  for (int i = 0; i < 3; ++i)
    tell(out);
}
void KcpConnection::tell(DatagramBatch& out) const {
  out.add(other_, KcpControl{.step = KcpStep::Leave, .why = why_, .number = conversation()}.bytes());
}
}  // namespace eng
