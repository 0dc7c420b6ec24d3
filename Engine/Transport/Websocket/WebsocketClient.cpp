/*
 * Runs a websocket connection from the frame loop, with one Session per attempt. update() waits
 * for the host's addresses, connects, makes the link and calls the callbacks; flush() lets the
 * loop work on and drops a session whose end has been told and whose link is closed. A callback
 * may replace the session, so update() holds its own pointer to it, and goesOn() is asked before
 * an end is told.
 */
#include "Engine/Transport/Websocket/WebsocketClient.h"
#include <boost/asio/connect.hpp>
#include <optional>
#include "Engine/Base/Context.h"
#include "Engine/Transport/HostLookup.h"
#include "Engine/Transport/Websocket/WebsocketLink.h"
#include "Engine/Transport/Websocket/WebsocketLoop.h"

namespace eng {
namespace {
namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;
constexpr double kOpeningTime = 5;  // seconds until the websocket stands

std::uint16_t portOf(const TransportAddress& to) { return to.port ? to.port : to.scheme == "wss" ? 443 : 80; }
tcp::endpoint endpointOf(const Endpoint& e) {
  const asio::ip::address_v6 six(e.ip, e.scope);
  if (six.is_v4_mapped())
    return {asio::ip::make_address_v4(asio::ip::v4_mapped, six), e.port};
  return {six, e.port};
}
}  // namespace

struct WebsocketClient::Session {
  WebsocketLoop loop;
  std::optional<asio::ssl::context> tls;
  std::string host;
  HostLookup lookup;
  WebsocketLink::Socket socket{loop.io};
  std::vector<tcp::endpoint> addresses;  // to try one after the other, once they are known
  std::shared_ptr<WebsocketLink> link;   // once one has answered
  double now, since;
  bool told = false;  // that it is connected

  bool ended = false, outsideKnows = false;
  ConnectionEnd why{};
  std::string failure;

  Session(const TransportAddress& to, const std::string& trusted, double time)
      : host(to.host), lookup(to.host, portOf(to)), now(time), since(time) {
    if (to.scheme != "wss")
      return;
    tls.emplace(asio::ssl::context::tls_client);
    SSL_CTX_set_default_verify_dir(tls->native_handle());  // reads what it needs; the other way reads all there are
    if (std::getenv("SSL_CERT_FILE"))
      SSL_CTX_set_default_verify_file(tls->native_handle());
    if (!trusted.empty())
      tls->add_certificate_authority(asio::buffer(trusted));
  }
  // The first reason stays. Closing the socket stops an attempt that still runs; once there is a
  // link, it has taken the socket over and closes it itself.
  void end(ConnectionEnd reason, std::string text = {}) {
    if (std::exchange(ended, true))
      return;
    why = reason;
    failure = std::move(text);
    if (link)
      link->end(reason);
    Error ignored;
    socket.close(ignored);
  }
  void connect() {
    // Called in each update: waits until the lookup is done, and does nothing more once there are
    // addresses.
    if (!addresses.empty() || ended || !lookup.done())
      return;
    for (const Endpoint& found : lookup.found())
      addresses.push_back(endpointOf(found));
    if (addresses.empty())
      return end(ConnectionEnd::Unreachable, "there is no host " + host);
    asio::async_connect(socket, addresses, [this](Error error, const tcp::endpoint&) {
      // end() has closed the socket and set its own reason, which this error must not replace.
      if (ended)
        return;
      if (error)
        return end(error == asio::error::connection_refused ? ConnectionEnd::Refused : ConnectionEnd::Unreachable,
                   host + ": " + error.message());
      link = WebsocketLink::make(std::move(socket), tls ? &*tls : nullptr, now);
      link->connect(host);
    });
  }
};

void WebsocketClient::connect(const TransportAddress& to) {
  if (to.scheme != "ws" && to.scheme != "wss")
    throw std::invalid_argument("a websocket has no addresses like " + to.scheme + "://" + to.host);
  // Comes after the check, so that a wrong scheme leaves a running connection as it is.
  retire();
  session_ = std::make_shared<Session>(to, trusted_, Context::current().clock.realTime);
}
// Empties session_ first, so that goesOn() turns false for the old session and its callbacks stop.
// Inside an update the loop is not polled again from here; update() does that at its end.
void WebsocketClient::retire() {
  const auto session = std::exchange(session_, nullptr);
  if (!session)
    return;
  session->end(ConnectionEnd::Left);
  if (!session->loop.updating())
    session->loop.poll();
}
bool WebsocketClient::isConnected() const { return session_ && session_->told && !session_->ended; }
void WebsocketClient::send(std::span<const std::uint8_t> packet, int) {
  if (isConnected())
    session_->link->send(packet);
}
void WebsocketClient::disconnect() {
  if (session_)
    session_->end(ConnectionEnd::Left);
}

void WebsocketClient::update() {
  // A callback may drop the last pointer to this client.
  const auto self = shared_from_this();
  if (const auto session = session_) {
    {
      WebsocketLoop::Updating updating(session->loop);
      receive(*session);
    }
    if (session != session_)  // a callback has connected anew
      session->loop.poll();
  }
}
void WebsocketClient::receive(Session& s) {
  const auto goesOn = [&] { return session_.get() == &s; };
  s.now = Context::current().clock.realTime;
  s.connect();
  if (s.link) {
    s.link->setTime(s.now);
    // Packets are handed over inside update() alone; one that arrives during flush() waits in the
    // link.
    s.link->listens = true;
    if (s.told)
      s.link->read();  // what came after the last update
  }
  s.loop.poll(goesOn);
  // Reading starts after `connected` has returned, so that no packet comes before it.
  if (goesOn() && !s.ended && !s.told && s.link && s.link->isOpen()) {
    s.told = true;
    s.link->received = [this](std::span<const std::uint8_t> packet) { received(packet, channel::kOrdered); };
    connected();
    s.link->read();
  }
  if (!goesOn())
    return;
  if (s.link) {
    s.link->listens = false;
    s.link->checkTimes();
    if (s.link->ended())
      s.end(s.link->why(), s.link->failure());
  }
  // Covers lookup, connecting and greeting together: an attempt begun at 100 ends in the first
  // update after 105.
  if (!s.told && s.now > s.since + kOpeningTime)
    s.end(ConnectionEnd::TimedOut, s.host + " does not answer");
  // The exchange makes `disconnected` come once for each attempt.
  if (!s.ended || std::exchange(s.outsideKnows, true))
    return;
  if (!s.failure.empty())
    failed(s.why, s.failure);
  if (goesOn())
    disconnected();
}
void WebsocketClient::flush() {
  if (!session_)
    return;
  session_->loop.poll();
  // A session with a link stays until the farewell is over or the socket is cut.
  if (session_->outsideKnows && (!session_->link || session_->link->closed()))
    session_ = nullptr;
}
}  // namespace eng
