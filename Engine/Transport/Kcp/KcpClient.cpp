/*
 * Leads one session at a time from the look-up through handshake and connection to the farewell.
 * update() reads the socket, feeds the handshake or the connection and reports the end; flush()
 * then opens the socket when the look-up is done and sends what they have to say, together with
 * the answers that update() left in out_. Both work with the time that connect() or update() has
 * put into now_.
 */
#include "Engine/Transport/Kcp/KcpClient.h"
#include <random>
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/UdpSocket.h"

namespace eng {
namespace {
constexpr std::int32_t kConnectTime = 5000;  // ms for an attempt
constexpr std::uint32_t kEnterAgain = 50;    // ms between signs of life until the server answers
constexpr int kReads = 16;                   // of reading the socket in a frame

std::uint64_t newNonce() {
  std::random_device device;
  return std::uint64_t{device()} << 32 | device();
}
}  // namespace

KcpClient::Session::Session(const TransportAddress& to, std::uint32_t now)
    : lookup(to.host, to.port ? to.port : kKcpPort), since(now), attempt(newNonce(), now) {}
void KcpClient::Session::end(ConnectionEnd reason, std::uint32_t now, std::string text) {
  // The first reason stays; a later end, such as the Left of retire(), changes nothing.
  if (std::exchange(ended, true))
    return;
  why = reason;
  failure = std::move(text);
  if (connection)
    connection->end(reason, now);
}

void KcpClient::connect(const TransportAddress& to) {
  if (to.scheme != "kcp")
    throw std::invalid_argument("reliable UDP has no addresses like " + to.scheme + "://" + to.host);
  retire();
  now_ = kcpFrameTime();
  session_ = std::make_unique<Session>(to, now_);
}
void KcpClient::retire() {
  if (!session_)
    return;
  // The session gets no other flush, so its farewell has to go out right here.
  session_->end(ConnectionEnd::Left, now_);
  // A connection is only made from a datagram that the socket has received, so there is a socket
  // whenever there is a connection.
  if (session_->connection) {
    session_->connection->flushLast(now_, out_);
    session_->socket->send(out_);
    out_.clear();
  }
  retired_.push_back(std::move(session_));
}
void KcpClient::disconnect() {
  if (session_)
    session_->end(ConnectionEnd::Left, now_);
}
void KcpClient::send(ByteSpan packet, int channel) {
  if (isConnected())
    session_->connection->send(packet, channel, now_);
}

void KcpClient::update() {
  // A callback may drop the last outside reference to this client; this one keeps it alive until
  // the end of the call.
  const auto self = shared_from_this();
  retired_.clear();
  if (!session_)
    return;
  now_ = kcpFrameTime();
  Session& session = *session_;  // stays until the next update, whatever the callbacks do
  if (session.socket)
    for (int i = 0; i < kReads && session.socket->receive([&](const Endpoint& from, ByteSpan datagram) {
           // A callback may have called connect(), which retires this session; datagrams still
           // read from its socket must not reach the new one.
           if (session_.get() == &session)
             take(session, from, datagram);
         });
         ++i) {
    }
  if (session_.get() != &session)
    return;
  endIfNeeded(session);
  // An ended session stays for its farewell, so this flag keeps its end from being reported in
  // every frame.
  if (!session.ended || std::exchange(session.outsideKnows, true))
    return;
  if (!session.failure.empty())
    failed(session.why, session.failure);
  // failed() may have begun another connection, and that one must not be reported as disconnected.
  if (session_.get() == &session)
    disconnected();
}
void KcpClient::endIfNeeded(Session& s) const {
  if (s.connection) {
    s.connection->endIfSilent(now_);
    if (s.connection->ended())
      s.end(s.connection->why(), now_, s.connection->failure());
  }
  // This has to come after done(), since the look-up's thread may still be writing the list before
  // that.
  if (!s.connection && s.lookup.done() && s.lookup.found().empty())
    s.end(ConnectionEnd::Unreachable, now_, "there is no such host");
  if (!s.in && kcpAfter(now_, s.since) > kConnectTime)
    s.end(ConnectionEnd::TimedOut, now_, "the server does not answer");
}

void KcpClient::take(Session& s, const Endpoint& from, ByteSpan datagram) {
  if (const auto control = KcpControl::in(datagram))
    return takeControl(s, from, *control);
  // The lowest bit of the first number is not part of the conversation: 6 and 7 both belong to
  // conversation 6.
  if (!s.connection || from != s.connection->other() || datagram.size() < kKcpHead ||
      (readAt<std::uint32_t>(datagram, 0) & ~1u) != s.connection->conversation())
    return;
  // The first segment shows that the server has the connection, so connected() is called before
  // the packets of the same datagram are handed over.
  if (!s.ended && !std::exchange(s.in, true))
    connected();
  s.connection->take(datagram, now_, [&](ByteSpan packet, int channel) { received(packet, channel); });
}
void KcpClient::takeControl(Session& s, const Endpoint& from, const KcpControl& control) {
  if (control.step != KcpStep::Leave && control.step != KcpStep::Left) {
    // A repeated acceptance changes nothing, because the connection that exists is kept.
    if (const auto conversation = s.attempt.take(control, from, now_); conversation && !s.connection && !s.ended)
      s.connection = std::make_unique<KcpConnection>(*conversation, from, now_);
    return;
  }
  if (!s.connection || from != s.connection->other() || control.number != s.connection->conversation())
    return;
  // Answered even when this session has ended, so that the server can stop repeating itself.
  if (control.step == KcpStep::Leave)
    out_.add(from, KcpControl{.step = KcpStep::Left, .number = control.number}.bytes());
  // The handshake begins again, but `since` stays, so both attempts share the same 5000 ms.
  if (!s.in && !s.ended && control.why == ConnectionEnd::TimedOut) {  // our acceptance was forgotten meanwhile
    s.connection = nullptr;
    s.attempt.restart(now_);
  } else
    s.connection->otherSideLeft(control.why, now_);
}

void KcpClient::flush() {
  if (!session_)
    return;
  Session& s = *session_;
  if (!s.socket && s.lookup.done() && !s.ended)
    try {
      s.socket = openSocket_ ? openSocket_() : std::make_unique<UdpSocket>(Endpoint());
    } catch (const std::exception& e) {
      s.end(ConnectionEnd::Unreachable, now_, e.what());
    }
  // Until the server's first segment has come, signs of life go out every 50 ms, so that a lost
  // one doesn't delay the entry for long.
  if (s.connection)
    s.connection->flush(now_, s.in ? kKcpSignOfLife : kEnterAgain, out_);
  else if (s.socket && !s.ended)
    s.attempt.flush(now_, s.lookup.found(), out_);
  if (s.socket)
    s.socket->send(out_);
  out_.clear();
  // The session goes once the end was reported and the server knows of it; dropping it earlier
  // would stop the repeated farewells.
  if (s.outsideKnows && (!s.connection || s.connection->otherSideKnows()))
    session_ = nullptr;
}
}  // namespace eng
