// What matches cost the server that plays them: with real sockets, on a real map, and six players in each who never
// stop driving and firing. Server and clients take turns on one simulated clock, and only the server's thread is
// counted, so that ratios hold on a busy machine. The thread of the UDP socket is measured in TransportBench.cpp.
//
// A match among many costs more than one alone, since it waits for memory: measure hundreds. The first 35 seconds don't
// count, until lines are known to be good, and pools are full.
#include <benchmark/benchmark.h>
#include <barrier>
#include <thread>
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
namespace {
constexpr double kFrame = 1 / 60.0, kWarmUp = 35;
constexpr int kThreads = 3, kNewcomers = 2;  // of clients; those of one thread in a frame

double threadTime() {
  timespec t{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
  return static_cast<double>(t.tv_sec) + static_cast<double>(t.tv_nsec) * 1e-9;
}

// Counts what passes. What it sends leaves some frames later.
class Line final : public eng::DatagramSocket {
 public:
  explicit Line(std::size_t delay = 0) : late_(delay) {}
  std::uint16_t port() const override { return socket_.port(); }
  bool receive(const Take& take) override {
    while (socket_.receive([&](const eng::Endpoint& from, std::span<const std::uint8_t> datagram) {
      ++received;
      take(from, datagram);
    })) {
    }
    return false;  // all of it: no thread has looked meanwhile
  }
  void send(const eng::DatagramBatch& datagrams) override {  // once a frame
    sent += datagrams.size();
    if (late_.empty())
      return socket_.send(datagrams);
    eng::DatagramBatch& now = late_[frame_++ % late_.size()];
    socket_.send(now);
    now = datagrams;
  }
  void wait(int, int) override {}
  void wake() override {}
  std::size_t sent = 0, received = 0;

 private:
  eng::UdpSocket socket_{*eng::numericEndpoint("127.0.0.1", 0)};
  std::vector<eng::DatagramBatch> late_;
  std::size_t frame_ = 0;
};

// Bare connections that press keys at random, and read nothing but their length.
class Players {
 public:
  void add(std::string id, const NetworkTankPlayerInput& input) {
    Player& p = players_.emplace_back();
    p.id = std::move(id);
    p.command = {{input.netId(), input.netIndex(), input.type().net->calls[0].id}};
  }
  void step(const eng::TransportAddress& server) {
    eng::Context::Scope scope(context_);
    context_.clock.realTime = context_.clock.time += kFrame;
    ++frame_;
    for (int n = 0; n < kNewcomers && begun_ < players_.size(); ++n)
      connect(players_[begun_++], server);
    for (std::size_t i = 0; i < begun_; ++i) {
      Player& p = players_[i];
      p.line->update();
      if (p.plays && (frame_ + i) % 3 == 0)
        pressKeys(p, static_cast<int>(frame_ / 30 + i * 7));
      p.line->flush();
    }
  }
  void forget() {
    for (Player& p : players_)
      p.bytes = p.silence = 0;
  }
  double bytes() const { return sum(&Player::bytes); }
  double longestSilence() const {
    return players_.empty() ? 0 : std::ranges::max(players_, {}, &Player::silence).silence;
  }
  bool allPlay() const { return std::ranges::all_of(players_, &Player::plays); }

 private:
  struct Player {
    std::string id;
    eng::NetCommand command;
    std::shared_ptr<eng::ClientTransport> line;
    double bytes = 0, heardAt = 0, silence = 0;
    bool plays = false;
  };
  double sum(double Player::* figure) const {
    double all = 0;
    for (const Player& p : players_)
      all += p.*figure;
    return all;
  }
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
      p.plays = true;
      p.heardAt = context_.clock.time;
    };
    p.line->disconnected = [&p, server] {  // too many at once, for instance
      p.plays = false;
      p.line->connect(server);
    };
    p.line->received = [this, &p](std::span<const std::uint8_t> bytes, int) {
      p.bytes += static_cast<double>(bytes.size());
      p.silence = std::max(p.silence, context_.clock.time - std::exchange(p.heardAt, context_.clock.time));
    };
    p.line->connect(server);
  }
  eng::Writer packet() const {
    eng::Writer w;
    w.put(context_.clock.time);
    return w;
  }
  void pressKeys(Player& p, int turn) {
    const int direction = static_cast<int>(static_cast<std::uint32_t>(turn) * 2654435761u >> 13 & 3);
    eng::Writer keys, w = packet();
    eng::Wire<PlayerInputMessage>::write(
        keys, PlayerInputMessage{true, direction == 0, direction == 1, direction == 2, direction == 3});
    p.command.size = static_cast<std::uint32_t>(keys.size() + 1);
    eng::writeMessage(w, p.command);
    w.put(keys.bytes);
    p.line->send(w.bytes, eng::channel::kLoose);
  }

  eng::Context context_;
  std::deque<Player> players_;
  std::size_t begun_ = 0, frame_ = 0;
};

struct PlayedMatches {
  PlayedMatches(int rooms, bool websocket) {
    world.maps = [] { return std::make_unique<MapInstanceServiceObject>(); };
    process = std::make_unique<MatchWorld::Process>(world, MatchWorld::library(eng::Library::Server));
    process->engine.log.target = [](eng::LogLevel, const std::string&) {};
    process->engine.clock.ticks = [] { return static_cast<std::int64_t>(threadTime() * 1e7); };
    scope = std::make_unique<eng::Context::Scope>(process->engine);
    if (websocket) {
      const auto server = std::make_shared<eng::WebsocketServer>(eng::WebsocketServer::Options{.host = "127.0.0.1"});
      process->first<GameNetworkManager>().StartServer(server);
      address = {"ws", "127.0.0.1", server->port()};
    } else {
      const auto server = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.socket = [this] {
        auto socket = std::make_unique<Line>();
        line = socket.get();
        return socket;
      }});
      process->first<GameNetworkManager>().StartServer(server);
      address = {"kcp", "127.0.0.1", server->port()};
    }
    for (int room = 0; room < rooms; ++room)
      open(room);
    for (Players& each : players)
      threads.emplace_back([&] {
        for (turn.arrive_and_wait(); !stops; turn.arrive_and_wait()) {
          each.step(address);
          turn.arrive_and_wait();
        }
      });
    for (double t = 0; t < kWarmUp || !std::ranges::all_of(players, &Players::allPlay); t += kFrame)
      step();
  }
  ~PlayedMatches() {
    stops = true;
    turn.arrive_and_wait();
    threads.clear();
    scope.reset();
    process.reset();
  }
  void open(int number) {
    GeneratedRoom room;
    room.roomId = std::to_string(number);
    room.tankCharacteristics.Armor = 2'000'000'000;  // nobody leaves the bench
    RoomCreateData request = room.Request();
    request.RoomTimings = RoomTimings{0, 0, 100'000};
    for (std::size_t i = 0; i < request.players.size(); ++i)
      request.players[i].playerId = fmt::format("{}_{}", number, i);
    auto& rooms = process->first<RoomManagerServer>();
    rooms.CreateRoom(request).forget();
    for (const PlayerData& player : request.players)
      players[static_cast<std::size_t>(number % kThreads)].add(
          *player.playerId, rooms.GetRoomPlayer(room.roomId, *player.playerId)->tank->TankInput());
  }
  double step() {  // seconds that the server has worked
    const double before = threadTime();
    process->engine.step(kFrame);
    const double spent = threadTime() - before;
    turn.arrive_and_wait();
    turn.arrive_and_wait();
    return spent;
  }

  MatchWorld world;
  std::unique_ptr<MatchWorld::Process> process;
  std::unique_ptr<eng::Context::Scope> scope;
  eng::TransportAddress address;
  Line* line = nullptr;  // of reliable UDP; the server's
  std::array<Players, kThreads> players;
  std::barrier<> turn{kThreads + 1};
  bool stops = false;
  std::vector<std::jthread> threads;
};

void matches(benchmark::State& state, bool websocket) {
  const int rooms = static_cast<int>(state.range(0));
  PlayedMatches all(rooms, websocket);
  eng::Engine& engine = all.process->engine;
  engine.measures = true;
  engine.spent = {};
  for (Players& each : all.players)
    each.forget();
  if (all.line)
    all.line->sent = all.line->received = 0;
  std::vector<double> frames;
  for (auto _ : state)
    state.SetIterationTime(frames.emplace_back(all.step()));

  double spent = 0, bytes = 0, silence = 0;
  for (const double seconds : frames)
    spent += seconds;
  for (const Players& each : all.players) {
    bytes += each.bytes();
    silence = std::max(silence, each.longestSilence());
  }
  std::ranges::sort(frames);
  const double time = static_cast<double>(frames.size()) * kFrame, clients = rooms * 6;
  state.counters["% of a core"] = spent / time * 100;
  state.counters["ms of the slowest frame in 100"] = frames[frames.size() * 99 / 100] * 1000;
  state.counters["kB/s to a client"] = bytes / time / clients / 1000;
  state.counters["ms of the longest silence"] = silence * 1000;
  if (all.line) {
    state.counters["datagrams/s to a client"] = static_cast<double>(all.line->sent) / time / clients;
    state.counters["datagrams/s from a client"] = static_cast<double>(all.line->received) / time / clients;
  }
  for (std::size_t stage = 0; stage < engine.spent.size(); ++stage)
    if (engine.spent[stage] / spent > 0.02)
      state.counters[std::string("% ") + eng::nameOf(static_cast<eng::Stage>(stage))] =
          engine.spent[stage] / time * 100;
}
BENCHMARK_CAPTURE(matches, overKcp, false)->Arg(300)->Iterations(600)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(matches, overWebsocket, true)
    ->Arg(250)
    ->Iterations(600)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
}  // namespace
}  // namespace Quarnel::GameServer
