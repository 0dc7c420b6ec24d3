/*
 * Carries datagrams between the socket and the frame loop in rounds: each receives through the
 * handshakes, trades lists with the other side under one mutex, and sends. Arrivals gather in
 * lists that only the round itself uses, so the lock covers swaps and copying, not a call to the
 * socket.
 */
#include "Engine/Transport/Kcp/KcpSocketThread.h"
#include <chrono>
#include "Engine/Base/CrashStack.h"

namespace eng {
namespace {
constexpr std::size_t kMostWaiting = 16 << 20;  // bytes for a frame loop that stands still
constexpr int kRounds = 8;                      // between two looks at what has to go out
constexpr int kPause = 50, kGather = 4;         // ms: to wake for each datagram would cost more than all else here
}  // namespace

KcpSocketThread::KcpSocketThread(std::unique_ptr<DatagramSocket> socket, KcpServerHandshake::Limits limits,
                                 std::uint32_t lastConnection, bool hasThread)
    : socket_(std::move(socket)), handshake_(limits, lastConnection) {
  if (hasThread)
    thread_ = std::thread([this] { run(); });
}
KcpSocketThread::~KcpSocketThread() {
  // Set before the wake, so that the roused thread finds it and leaves its loop.
  stopping_ = true;
  socket_->wake();
  if (thread_.joinable())
    thread_.join();
  // After the join no thread of its own touches out_, so no lock is taken.
  socket_->send(out_);
}

void KcpSocketThread::run() {
  const CrashStack crashStack;
  while (!stopping_) {
    socket_->wait(kPause, kGather);
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    serve(static_cast<std::uint32_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count()));
  }
}
void KcpSocketThread::serve(std::uint32_t now) {
  const auto take = [&](const Endpoint& from, ByteSpan datagram) {
    handshake_.take(from, datagram, now, taken_, answers_);
  };
  // The bound keeps a steady flood from holding up the answers and the players' datagrams below.
  for (int i = 0; i < kRounds && socket_->receive(take); ++i) {
  }
  handshake_.expire(now);
  {
    std::lock_guard lock(mutex_);
    in_.takeAll(taken_, kMostWaiting);
    // Both lists were cleared at the end of the last round, so the other side gets empty ones
    // back.
    std::swap(sending_, out_);
    std::swap(telling_, news_);
  }
  for (const News& n : telling_)
    n.admitted ? handshake_.admit(n.at, n.conversation) : handshake_.forget(n.at, n.conversation);
  for (DatagramBatch* batch : {&answers_, &sending_}) {
    socket_->send(*batch);
    batch->clear();
  }
  telling_.clear();
}

void KcpSocketThread::collect(KcpArrivals& arrivals) {
  std::lock_guard lock(mutex_);
  std::swap(arrivals, in_);
}
void KcpSocketThread::tell(const News& news) {
  std::lock_guard lock(mutex_);
  news_.push_back(news);
}
void KcpSocketThread::send(DatagramBatch& datagrams) {
  if (datagrams.empty())
    return;
  {
    std::lock_guard lock(mutex_);
    if (out_.empty())
      std::swap(out_, datagrams);
    else
      out_.add(datagrams);
  }
  datagrams.clear();
  socket_->wake();
}
}  // namespace eng
