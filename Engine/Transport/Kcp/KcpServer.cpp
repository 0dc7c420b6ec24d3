/*
 * Runs the server's side of all connections, one frame at a time. update() collects what the
 * socket thread has sorted by connection, hands it to the peers and reports through callbacks who
 * came, what arrived and who left. flush() then lets each peer write into one shared batch and
 * sends it. Both work with the time that update() took. Callbacks may call stop() or throw in the
 * middle, which shapes much of the order here.
 */
#include "Engine/Transport/Kcp/KcpServer.h"
#include <algorithm>
#include "Engine/Transport/UdpSocket.h"

namespace eng {
static constexpr int kMostDatagrams = 256;  // of one client in a frame; more are dropped

void KcpServer::start() {
  if (socket_)
    return;
  now_ = kcpFrameTime();
  std::unique_ptr<DatagramSocket> socket;
  if (options_.socket)
    socket = options_.socket();
  else if (const auto at = numericEndpoint(options_.host, options_.port))
    socket = std::make_unique<UdpSocket>(*at);
  else
    throw std::invalid_argument("'" + options_.host + "' is no address to listen at");
  // Set last, so a failed start leaves the server inactive. Numbers go on from lastConnection_,
  // which keeps peers_ sorted over a restart.
  socket_ = std::make_unique<KcpSocketThread>(std::move(socket), options_.limits, lastConnection_, !options_.socket);
}
void KcpServer::stop() {
  if (!socket_)
    return;
  for (auto& [number, peer] : peers_) {
    peer->connection.end(ConnectionEnd::ServerStopped, now_);
    peer->connection.flushLast(now_, out_);
    // Moved and not destroyed: stop() may have been called from a callback of this very peer.
    removed_.push_back(std::move(peer));
  }
  peers_.clear();
  // Ends the loop in update() if that is what called us; arrivals_ itself stays, as its data may
  // be in use.
  nextArrival_ = arrivals_.size();
  socket_->send(out_);
  socket_ = nullptr;
}
std::string KcpServer::address() const { return serverAddress("kcp", options_.host, port()); }

KcpServer::Peer* KcpServer::find(std::uint32_t connection) const {
  const auto it = std::ranges::lower_bound(peers_, connection, {}, &Entry::number);
  return it != peers_.end() && it->number == connection ? it->peer.get() : nullptr;
}
// Ends the time as a stranger, whose packets take() limits to Strangers::kLongestPacket.
void KcpServer::admit(std::uint32_t connection) {
  if (Peer* peer = find(connection)) {
    peer->connection.takeAtMost(kKcpLongestPacket);
    socket_->admit(peer->connection.other(), peer->connection.conversation());
  }
}
void KcpServer::send(std::uint32_t connection, ByteSpan packet, int channel) {
  if (Peer* peer = find(connection))
    peer->connection.send(packet, channel, now_);
}
void KcpServer::disconnect(std::uint32_t connection, ConnectionEnd why) {
  if (Peer* peer = find(connection))
    peer->connection.end(why, now_);
}
std::string KcpServer::clientAddress(std::uint32_t connection) const {
  const Peer* peer = find(connection);
  return peer && !peer->outsideKnows ? peer->connection.other().host() : "";
}

void KcpServer::update() {
  // A callback may drop the last other reference to this server.
  const auto self = shared_from_this();
  removed_.clear();
  if (!socket_)
    return;
  now_ = kcpFrameTime();
  if (options_.socket)
    socket_->serve(now_);
  if (nextArrival_ == arrivals_.size()) {  // else a callback has thrown in the middle
    arrivals_.clear();
    nextArrival_ = 0;
    socket_->collect(arrivals_);
  }
  // Counted up before the call, so an arrival whose callback throws is not taken twice; the next
  // update goes on behind it.
  while (nextArrival_ < arrivals_.size())
    take(arrivals_[nextArrival_++]);
  for (std::size_t i = 0; i < peers_.size(); ++i) {
    const std::uint32_t number = peers_[i].number;
    // Still valid after a callback has called stop(), which moves the Peer to removed_ without
    // destroying it.
    Peer& peer = *peers_[i].peer;
    peer.datagrams = 0;
    peer.connection.endIfSilent(now_);
    if (!peer.connection.ended() || peer.outsideKnows)
      continue;
    if (!peer.connection.failure().empty())
      failed(number, peer.connection.why(), peer.connection.failure());
    if (socket_)
      disconnected(number);
    peer.outsideKnows = true;
  }
}
void KcpServer::take(const KcpArrival& arrival) {
  const std::uint32_t number = arrival.connection;
  if (arrival.kind == KcpArrival::Kind::Opened) {
    lastConnection_ = number;
    peers_.push_back({number, std::make_unique<Peer>(KcpConnection(arrival.conversation, arrival.from, now_))});
    peers_.back().peer->connection.takeAtMost(Strangers::kLongestPacket);
    connected(number);
    return;
  }
  Peer* peer = find(number);
  if (!peer)
    return;
  // Leaving is not counted, so it gets through even after the 257th datagram of a frame was
  // dropped.
  if (arrival.kind == KcpArrival::Kind::Left)
    peer->connection.otherSideLeft(arrival.why, now_);
  else if (++peer->datagrams <= kMostDatagrams)
    peer->connection.take(arrivals_.data(arrival), now_,
                          [&](ByteSpan packet, int channel) { received(number, packet, channel); });
}

void KcpServer::flush() {
  if (!socket_)
    return;
  for (const auto& [number, peer] : peers_)
    peer->connection.flush(now_, kKcpSignOfLife, out_);
  // A peer goes only when both sides know of the end; until then it stays in peers_ and is flushed
  // each frame.
  std::erase_if(peers_, [&](const Entry& entry) {
    const Peer& peer = *entry.peer;
    if (!peer.outsideKnows || !peer.connection.otherSideKnows())
      return false;
    socket_->forget(peer.connection.other(), peer.connection.conversation());
    return true;
  });
  socket_->send(out_);
  if (options_.socket)
    socket_->serve(now_);
}
}  // namespace eng
