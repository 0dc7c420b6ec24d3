/*
 * Takes in TCP connections, lets each do its websocket handshake in `greeting`, and moves it to
 * `peers` under a number once it is open. `update` reads, makes the callbacks and reports ends;
 * `flush` polls again and forgets peers whose end is both reported and complete. The state from
 * start to stop lives in one `Run`. A callback may stop the server, so the loops around callbacks
 * ask whether their `Run` is still the current one. Until `admit` a peer counts as a stranger and
 * may send only short packets.
 */
#include "Engine/Transport/Websocket/WebsocketServer.h"
#include <sys/resource.h>
#include <algorithm>
#include <boost/asio/ip/v6_only.hpp>
#include <optional>
#include "Engine/Base/Context.h"
#include "Engine/Transport/Strangers.h"
#include "Engine/Transport/Websocket/WebsocketLink.h"
#include "Engine/Transport/Websocket/WebsocketLoop.h"

namespace eng {
namespace {
namespace asio = boost::asio;
using asio::ip::tcp;
using Error = boost::system::error_code;

constexpr std::size_t kMostGreeting = 512;  // connections whose handshake is not done; beyond, the oldest go

Endpoint otherSideOf(const WebsocketLink::Socket& socket) {
  Error gone;
  const asio::ip::address a = socket.remote_endpoint(gone).address();
  return {.ip = (a.is_v4() ? asio::ip::make_address_v6(asio::ip::v4_mapped, a.to_v4()) : a.to_v6()).to_bytes()};
}
std::string wordsFor(const Error& failed) {  // of a PEM file; the library's own are for those who know it
  if (failed.category() != asio::error::get_ssl_category())
    return failed.message();
  return ERR_GET_REASON(static_cast<unsigned long>(failed.value())) == X509_R_KEY_VALUES_MISMATCH
             ? "it belongs to another certificate"
             : "there is none in this file that can be read";
}
void allowManyFiles() {  // each websocket is one; systems begin with 1024
  rlimit files{};
  if (::getrlimit(RLIMIT_NOFILE, &files) != 0)
    return;
  // The soft limit may go up to the hard one without special rights. If that fails, the server
  // runs with the limit it has.
  files.rlim_cur = files.rlim_max;
  ::setrlimit(RLIMIT_NOFILE, &files);
}
}  // namespace

struct WebsocketServer::Run {
  struct Greeting {
    std::shared_ptr<WebsocketLink> link;
    Endpoint from;
  };
  struct Peer {
    std::uint32_t number;
    std::shared_ptr<WebsocketLink> link;
    Endpoint from;
    // Set once `disconnected` has returned. Until then `clientAddress` still answers, and `flush`
    // keeps the peer.
    bool outsideKnows = false;  // of its end
  };
  // Comes first and so is destroyed last: the acceptor and the sockets use its io_context. `tls`
  // likewise outlives the links that got a pointer to it.
  WebsocketLoop loop;
  std::optional<asio::ssl::context> tls;
  asio::basic_socket_acceptor<tcp, asio::io_context::executor_type> acceptor{loop.io};
  std::vector<Greeting> greeting;  // by age
  std::vector<Peer> peers;         // by number
  Strangers strangers;             // among them
  double now = 0;
  bool accepting = false;

  explicit Run(const Options& options) {
    if (!options.certificateFile.empty()) {
      tls.emplace(asio::ssl::context::tls_server);
      tls->set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
      Error failed;
      if (tls->use_certificate_chain_file(options.certificateFile, failed))
        throw std::runtime_error("The certificate " + options.certificateFile + ": " + wordsFor(failed));
      // After the certificate, since OpenSSL compares the key with the one already loaded; that is
      // where the mismatch in `wordsFor` comes from.
      if (tls->use_private_key_file(options.keyFile, asio::ssl::context::pem, failed))
        throw std::runtime_error("The key " + options.keyFile + ": " + wordsFor(failed));
    }
    tcp::endpoint at(tcp::v6(), options.port);
    if (!options.host.empty())
      at.address(asio::ip::make_address(options.host));
    Error failed;
    acceptor.open(at.protocol(), failed);
    if (failed && options.host.empty())  // a machine without IPv6
      acceptor.open((at = tcp::endpoint(tcp::v4(), options.port)).protocol());
    // One IPv6 socket then serves IPv4 clients too. After the fallback above `at` is an IPv4
    // endpoint, which doesn't know this option.
    if (options.host.empty() && at.address().is_v6())
      acceptor.set_option(asio::ip::v6_only(false));
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    acceptor.bind(at);
    acceptor.listen();
  }
  void accept() {
    // Keeps a single accept pending, though both each update and the handler itself ask for one.
    // After an error the handler doesn't ask again, or a lasting error would be met over and over
    // within one poll.
    if (std::exchange(accepting, true))
      return;
    acceptor.async_accept([this](Error error, WebsocketLink::Socket socket) {
      accepting = false;
      if (error)
        return;  // perhaps there are too many files; the next frame tries again
      const Endpoint from = otherSideOf(socket);
      greeting.push_back({WebsocketLink::make(std::move(socket), tls ? &*tls : nullptr, now), from});
      greeting.back().link->takeAtMost(Strangers::kLongestPacket);
      greeting.back().link->accept();
      if (greeting.size() > kMostGreeting)
        refuseOldest(Strangers::networkOf(from));
      accept();
    });
  }
  // The oldest one of the newest one's network, if many greet from there: a flood only pushes out itself.
  void refuseOldest(const Strangers::Network& newest) {
    const auto isNeighbour = [&](const Greeting& g) { return Strangers::networkOf(g.from) == newest; };
    const bool flood = std::ranges::count_if(greeting, isNeighbour) > Strangers::kMost;
    // `greeting` is sorted by age, so the first match is the oldest. The newest one is in the list
    // already, so a match exists.
    const auto oldest = flood ? std::ranges::find_if(greeting, isNeighbour) : greeting.begin();
    oldest->link->end(ConnectionEnd::Refused);
    greeting.erase(oldest);
  }
  Peer* find(std::uint32_t connection) {
    // Numbers only grow and new peers go to the end, which keeps `peers` sorted for this search.
    const auto it = std::ranges::lower_bound(peers, connection, {}, &Peer::number);
    return it != peers.end() && it->number == connection ? &*it : nullptr;
  }
  // The first one that is done with its handshake. While its network has too many strangers it waits.
  bool enterNext(std::uint32_t number) {
    std::erase_if(greeting, [](const Greeting& g) { return g.link->closed(); });
    const auto next =
        std::ranges::find_if(greeting, [&](const Greeting& g) { return g.link->isOpen() && !strangers.full(g.from); });
    if (next == greeting.end())
      return false;
    // A stranger who has to make room is still in `peers`: strangers leave their list on `admit`
    // or together with their peer in `flush`. The refused one stays there too until its end is
    // reported.
    if (const auto gone = strangers.enter({number, next->from}))
      find(gone->connection)->link->end(ConnectionEnd::Refused);
    peers.push_back({number, std::move(next->link), next->from});
    greeting.erase(next);
    return true;
  }
  void end() {  // not while it is being polled
    for (const Greeting& g : greeting)
      g.link->end(ConnectionEnd::ServerStopped);
    for (const Peer& peer : peers)
      peer.link->end(ConnectionEnd::ServerStopped);
    // One short poll lets the last packets and the closing begin to go out; nobody polls this loop
    // afterwards.
    loop.poll();
  }
};

void WebsocketServer::start() {
  if (run_)
    return;
  allowManyFiles();
  try {
    // If this throws, `run_` stays empty and the server inactive. Trouble with the certificate or
    // key is a plain runtime_error and passes the catch below with its own words.
    run_ = std::make_shared<Run>(options_);
  } catch (const boost::system::system_error& e) {  // its own text names a line in the library
    throw std::runtime_error("websocket port " + std::to_string(options_.port) + ": " + e.code().message());
  }
  run_->now = Context::current().clock.realTime;
  run_->accept();
}
void WebsocketServer::stop() {
  // `run_` is emptied first, so the loops in `receive` see that they are over. During an update
  // the ending is left to `update`, because the loop may be in the middle of a poll.
  if (const auto run = std::exchange(run_, nullptr); run && !run->loop.updating())
    run->end();
}
std::uint16_t WebsocketServer::port() const { return run_ ? run_->acceptor.local_endpoint().port() : options_.port; }
std::string WebsocketServer::address() const {
  return serverAddress(options_.certificateFile.empty() ? "ws" : "wss", options_.host, port());
}

void WebsocketServer::admit(std::uint32_t connection) {
  if (Run::Peer* peer = run_ ? run_->find(connection) : nullptr) {
    run_->strangers.leave(connection);
    peer->link->takeAtMost(kMostWebsocketPacket);
  }
}
void WebsocketServer::send(std::uint32_t connection, std::span<const std::uint8_t> packet, int) {
  if (Run::Peer* peer = run_ ? run_->find(connection) : nullptr)
    peer->link->send(packet);
}
void WebsocketServer::disconnect(std::uint32_t connection, ConnectionEnd why) {
  if (Run::Peer* peer = run_ ? run_->find(connection) : nullptr)
    peer->link->end(why);
}
std::string WebsocketServer::clientAddress(std::uint32_t connection) const {
  const Run::Peer* peer = run_ ? run_->find(connection) : nullptr;
  return peer && !peer->outsideKnows ? peer->from.host() : "";
}

void WebsocketServer::update() {
  // A callback may let go of the last pointer to the server or stop it; `self` and `run` keep both
  // alive until this returns.
  const auto self = shared_from_this();
  if (const auto run = run_) {
    {
      WebsocketLoop::Updating updating(run->loop);
      receive(*run);
    }
    // Also true if a callback stopped the server and started it again. `updating` is gone by now,
    // so the poll in `end` isn't nested in another.
    if (run != run_)  // stopped by a callback
      run->end();
  }
}
void WebsocketServer::receive(Run& run) {
  const auto goesOn = [&] { return run_.get() == &run; };
  run.now = Context::current().clock.realTime;
  run.accept();
  for (const Run::Greeting& g : run.greeting)
    g.link->setTime(run.now);
  for (std::size_t i = 0; i < run.peers.size() && goesOn(); ++i) {
    WebsocketLink& link = *run.peers[i].link;
    link.setTime(run.now);
    // Callbacks are allowed from here until the last loop sets it back to false. The poll in
    // `flush` therefore hands over no packets; they wait for this `read`.
    link.listens = true;
    link.read();  // what came after the last update
  }
  run.loop.poll(goesOn);
  for (const Run::Greeting& g : run.greeting)
    g.link->checkTimes();
  while (goesOn() && run.enterNext(lastConnection_ + 1)) {
    // Counted in the server and not in the `Run`, so that after a restart an old number finds none
    // of the new peers.
    const std::uint32_t number = ++lastConnection_;
    run.peers.back().link->received = [this, number](std::span<const std::uint8_t> packet) {
      received(number, packet, channel::kOrdered);
    };
    connected(number);
    // `listens` is still false for a new peer, so its first packet is handed over in a later
    // update, after `connected`.
    run.find(number)->link->read();
  }
  for (std::size_t i = 0; i < run.peers.size() && goesOn(); ++i) {
    Run::Peer& peer = run.peers[i];
    peer.link->listens = false;
    peer.link->checkTimes();
    if (!peer.link->ended() || peer.outsideKnows)
      continue;
    if (!peer.link->failure().empty())
      failed(peer.number, peer.link->why(), peer.link->failure());
    // `failed` may have stopped the server, and then `disconnected` no longer follows.
    if (goesOn())
      disconnected(peer.number);
    peer.outsideKnows = true;
  }
}
void WebsocketServer::flush() {
  if (!run_)
    return;
  run_->loop.poll();
  std::erase_if(run_->peers, [&](const Run::Peer& peer) {
    const bool over = peer.outsideKnows && peer.link->closed();
    if (over)
      run_->strangers.leave(peer.number);
    return over;
  });
}
}  // namespace eng
