/*
 * Carries datagrams between the socket and the frame loop, with the gate in between. serve() fills
 * and empties lists of its own without a lock and exchanges them with the shared ones under the
 * mutex, so the frame loop never waits for the socket or the gate. collect(), send() and tell()
 * touch only the shared lists.
 */
#include "Engine/Transport/Kcp/KcpDoor.h"
#include <chrono>

namespace eng {
namespace {
constexpr std::size_t kMostWaiting = 16 << 20;  // bytes for a frame loop that stands still
constexpr int kRounds = 8;                      // between two looks at what has to go out
}  // namespace

KcpDoor::KcpDoor(std::unique_ptr<DatagramSocket> socket, KcpGate::Limits limits, std::uint32_t lastConnection,
                 bool hasThread)
    : socket_(std::move(socket)), gate_(limits, lastConnection) {
  if (hasThread)
    thread_ = std::thread([this] { run(); });
}
KcpDoor::~KcpDoor() {
  // Set before the wake, or the thread could wake, see no reason to stop and wait again. After the
  // join nobody else uses out_, so it needs no lock.
  stopping_ = true;
  socket_->wake();
  if (thread_.joinable())
    thread_.join();
  socket_->send(out_);
}

void KcpDoor::run() {
  while (!stopping_) {
    socket_->wait(50);
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    serve(static_cast<std::uint32_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count()));
  }
}
void KcpDoor::serve(std::uint32_t now) {
  const auto take = [&](const Endpoint& from, ByteSpan datagram) { gate_.take(from, datagram, now, taken_, answers_); };
  // The limit lets answers and the frame loop's datagrams go out even while more keeps coming.
  for (int i = 0; i < kRounds && socket_->receive(take); ++i) {
  }
  gate_.expire(now);
  {
    std::lock_guard lock(mutex_);
    in_.takeAll(taken_, kMostWaiting);
    // sending_ was cleared in the last round, so out_ becomes empty and keeps memory to fill.
    std::swap(sending_, out_);
    std::swap(telling_, news_);
  }
  for (const News& n : telling_)
    n.admitted ? gate_.admit(n.at, n.conversation) : gate_.forget(n.at, n.conversation);
  for (DatagramBatch* batch : {&answers_, &sending_}) {
    socket_->send(*batch);
    batch->clear();
  }
  telling_.clear();
}

void KcpDoor::collect(KcpArrivals& arrivals) {
  std::lock_guard lock(mutex_);
  std::swap(arrivals, in_);
}
void KcpDoor::tell(const News& news) {
  std::lock_guard lock(mutex_);
  news_.push_back(news);
}
void KcpDoor::send(DatagramBatch& datagrams) {
  if (datagrams.empty())
    return;
  {
    std::lock_guard lock(mutex_);
    // Usually the thread has taken the earlier ones and nothing is copied; otherwise the new ones
    // are added behind them.
    if (out_.empty())
      std::swap(out_, datagrams);
    else
      out_.add(datagrams);
  }
  datagrams.clear();
  socket_->wake();
}
}  // namespace eng
