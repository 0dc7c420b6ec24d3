// Hundreds of matches on one server, as benches need them: real sockets, a real map, and six players in each who never
// stop driving and firing.
#pragma once
#include <sys/resource.h>
#include "Engine/Base/Text.h"
#include "Engine/Net/NetClass.h"
#include "Engine/Net/NetHandlers.h"
#include "Engine/Net/NetMessages.h"
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/UdpSocket.h"
#include "Engine/Transport/Websocket/WebsocketClient.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "Match.Shared/NetworkVersion.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
constexpr double kFrame = 1 / 60.0;

// Counts what passes. What it sends leaves some frames later.
class Line final : public eng::DatagramSocket {
 public:
  explicit Line(std::size_t delay = 0) : _late(delay) {}
  std::uint16_t port() const override { return _socket.port(); }
  bool receive(const Take& take) override {
    while (_socket.receive([&](const eng::Endpoint& from, std::span<const std::uint8_t> datagram) {
      ++received;
      take(from, datagram);
    })) {
    }
    return false;  // all of it: no thread has looked meanwhile
  }
  void send(const eng::DatagramBatch& datagrams) override {  // once a frame
    sent += datagrams.size();
    if (_late.empty())
      return _socket.send(datagrams);
    eng::DatagramBatch& now = _late[_frame++ % _late.size()];
    _socket.send(now);
    now = datagrams;
  }
  void wait(int, int) override {}
  void wake() override {}
  std::size_t sent = 0, received = 0;

 private:
  eng::UdpSocket _socket{eng::Endpoint()};
  std::vector<eng::DatagramBatch> _late;
  std::size_t _frame = 0;
};

// Bare connections that press keys at random, and read nothing but their length.
class BusyPlayers {
 public:
  void add(std::string id, const NetworkTankPlayerInput& input) {
    Player& p = _players.emplace_back();
    p.id = std::move(id);
    p.command = {{input.netId(), input.netIndex(), input.type().net->calls[0].id}};
  }
  void addStranger() { _players.emplace_back().id = "nobody knows me"; }
  void step(const eng::TransportAddress& server) {
    eng::Context::Scope scope(_context);
    _context.clock.realTime = _context.clock.time += kFrame;
    ++_frame;
    for (int n = 0; n < kNewcomers && _begun < _players.size(); ++n)
      connect(_players[_begun++], server);
    for (std::size_t i = 0; i < _begun; ++i) {
      Player& p = _players[i];
      p.line->update();
      if (p.plays && (std::exchange(p.hasUpdate, false) || _frame >= p.pressedAt + kPatience))
        pressKeys(p, static_cast<int>(_frame / 30 + i * 7));
      p.line->flush();
    }
  }
  void forget() {
    for (Player& p : _players)
      p.bytes = p.silence = 0;
  }
  double bytes() const {
    double all = 0;
    for (const Player& p : _players)
      all += p.bytes;
    return all;
  }
  double longestSilence() const {
    return _players.empty() ? 0 : std::ranges::max(_players, {}, &Player::silence).silence;
  }

 private:
  static constexpr int kNewcomers = 2;         // in a frame
  static constexpr std::size_t kPatience = 4;  // frames without an update, after which keys leave all the same
  struct Player {
    std::string id;
    eng::NetCommand command;
    std::shared_ptr<eng::ClientTransport> line;
    double bytes = 0, heardAt = 0, silence = 0;
    std::size_t pressedAt = 0;
    bool plays = false, hasUpdate = false;
  };
  void connect(Player& p, const eng::TransportAddress& server) {
    if (server.scheme == "ws")
      p.line = std::make_shared<eng::WebsocketClient>();
    else  // three frames of delay: to the server that is a line with 25 ms each way
      p.line = std::make_shared<eng::KcpClient>([] { return std::make_unique<Line>(3); });
    p.line->connected = [this, &p] {
      eng::Writer w = packet();
      eng::writeMessage(w, ClientAuthRequestMessage{p.id, Match::NetworkVersion::Version});
      eng::writeMessage(w, eng::NetReady());
      p.line->send(w.bytes, eng::channel::kOrdered);
      p.plays = p.command.object != 0;
      p.heardAt = _context.clock.time;
    };
    p.line->disconnected = [&p, server] {  // too many at once, for instance
      p.plays = false;
      p.line->connect(server);
    };
    p.line->received = [this, &p](std::span<const std::uint8_t> bytes, int) {
      p.hasUpdate = true;
      p.bytes += static_cast<double>(bytes.size());
      p.silence = std::max(p.silence, _context.clock.time - std::exchange(p.heardAt, _context.clock.time));
    };
    p.line->connect(server);
  }
  eng::Writer packet() const {
    eng::Writer w;
    w.put(_context.clock.time);
    return w;
  }
  void pressKeys(Player& p, int turn) {
    p.pressedAt = _frame;
    const int direction = static_cast<int>(static_cast<std::uint32_t>(turn) * 2654435761u >> 13 & 3);
    eng::Writer keys, w = packet();
    eng::Wire<PlayerInputMessage>::write(
        keys, PlayerInputMessage{true, direction == 0, direction == 1, direction == 2, direction == 3});
    p.command.size = static_cast<std::uint32_t>(keys.size() + 1);
    eng::writeMessage(w, p.command);
    w.put(keys.bytes);
    p.line->send(w.bytes, eng::channel::kLoose);
  }

  eng::Context _context;
  std::deque<Player> _players;
  std::size_t _begun = 0, _frame = 0;
};

// The server, in the thread that makes it; the players are stepped by others.
class BusyServer {
 public:
  explicit BusyServer(std::shared_ptr<eng::ServerTransport> transport) {
    rlimit files{};  // each client takes two
    ::getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    ::setrlimit(RLIMIT_NOFILE, &files);
    _world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
    _process = std::make_unique<MatchWorld::Process>(_world, MatchWorld::library(eng::Library::Server));
    _process->engine.log.target = [](eng::LogLevel, const std::string&) {};
    _scope = std::make_unique<eng::Context::Scope>(_process->engine);
    _process->first<GameNetworkManager>().StartServer(transport);
    const std::string listens = transport->address();
    address = {listens.substr(0, listens.find(':')), "127.0.0.1",
               *eng::numberIn<std::uint16_t>(listens.substr(listens.rfind(':') + 1))};
  }
  ~BusyServer() { _scope.reset(); }
  eng::Engine& engine() { return _process->engine; }
  eng::TransportAddress address;
  bool hasAll() const {  // the players of all rooms
    const auto& all = eng::the<eng::NetServer>().connections();
    return std::ranges::count_if(all, &eng::NetConnection::player) == _players;
  }
  void open(int number, BusyPlayers& players) {
    GeneratedRoom room;
    room.roomId = std::to_string(number);
    room.tankCharacteristics.Armor = 2'000'000'000;  // nobody leaves the bench
    RoomCreateData request = room.Request();
    request.RoomTimings = RoomTimings{0, 0, 100'000};
    for (std::size_t i = 0; i < request.players.size(); ++i)
      request.players[i].playerId = fmt::format("{}_{}", number, i);
    _players += std::ssize(request.players);
    auto& rooms = _process->first<RoomManagerServer>();
    rooms.CreateRoom(request).forget();
    for (const PlayerData& player : request.players)
      players.add(*player.playerId, rooms.GetRoomPlayer(room.roomId, *player.playerId)->tank->TankInput());
  }

 private:
  MatchWorld _world;
  std::unique_ptr<MatchWorld::Process> _process;
  std::unique_ptr<eng::Context::Scope> _scope;
  std::ptrdiff_t _players = 0;
};
}  // namespace Quarnel::GameServer
