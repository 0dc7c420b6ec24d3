// The cost of matches for the server that plays them.
//
// `matches` tells ratios between two builds, also on a busy machine: server and clients take turns on one simulated
// clock, and only the server's thread is counted. That of the UDP socket is measured in TransportBench.cpp.
// `matchesInRealTime` counts all that the server does, and needs a machine that does nothing else.
//
// A match among many costs more than one alone, since it waits for memory: measure hundreds. The first 35 seconds don't
// count, until lines are known to be good, and pools are full.
#include <benchmark/benchmark.h>
#include <pthread.h>
#include <atomic>
#include <barrier>
#include <chrono>
#include <numeric>
#include <thread>
#include "Tests/GameServer/BusyMatches.h"

namespace Quarnel::GameServer {
namespace {
constexpr double kWarmUp = 35;

double secondsOf(clockid_t clock) {
  timespec t{};
  clock_gettime(clock, &t);
  return static_cast<double>(t.tv_sec) + static_cast<double>(t.tv_nsec) * 1e-9;
}
double threadTime() { return secondsOf(CLOCK_THREAD_CPUTIME_ID); }
std::shared_ptr<eng::ServerTransport> transport(bool websocket, eng::OpenDatagramSocket socket = {}) {
  if (websocket)
    return std::make_shared<eng::WebsocketServer>(eng::WebsocketServer::Options());
  return std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.port = 0, .socket = std::move(socket)});
}

using Players = std::array<BusyPlayers, 4>;  // each for a thread of its own
void open(BusyServer& server, Players& players, std::int64_t rooms) {
  for (int room = 0; room < rooms; ++room)
    server.open(room, players[static_cast<std::size_t>(room) % players.size()]);
}
void report(benchmark::State& state, double spent, std::vector<double> frames, double time, const Players& players) {
  double bytes = 0, silence = 0;
  for (const BusyPlayers& each : players) {
    bytes += each.bytes();
    silence = std::max(silence, each.longestSilence());
  }
  std::ranges::sort(frames);
  state.counters["% of a core"] = spent / time * 100;
  state.counters["ms of the slowest frame in 100"] = frames[frames.size() * 99 / 100] * 1000;
  state.counters["kB/s to a client"] = bytes / time / static_cast<double>(state.range(0)) / 6 / 1000;
  state.counters["ms of the longest silence"] = silence * 1000;
}

// ---- in turns
void matches(benchmark::State& state, bool websocket) {
  Line* line = nullptr;  // of reliable UDP
  BusyServer server(transport(websocket, [&line] {
    auto socket = std::make_unique<Line>();
    line = socket.get();
    return socket;
  }));
  server.engine().clock.ticks = [] { return static_cast<std::int64_t>(threadTime() * 1e7); };
  Players players;
  open(server, players, state.range(0));
  std::barrier<> turn(players.size() + 1);
  std::atomic<bool> stops = false;
  std::vector<std::jthread> threads;
  for (BusyPlayers& each : players)
    threads.emplace_back([&] {
      for (turn.arrive_and_wait(); !stops; turn.arrive_and_wait()) {
        each.step(server.address);
        turn.arrive_and_wait();
      }
    });
  const auto step = [&] {  // gives the seconds that the server has worked
    const double before = threadTime();
    server.engine().step(kFrame);
    const double spent = threadTime() - before;
    turn.arrive_and_wait();
    turn.arrive_and_wait();
    return spent;
  };
  for (double t = 0; t < kWarmUp || !server.hasAll(); t += kFrame)
    step();
  for (BusyPlayers& each : players)
    each.forget();
  if (line)
    line->sent = line->received = 0;
  server.engine().measures = true;
  server.engine().spent = {};
  std::vector<double> frames;
  for (auto _ : state)
    state.SetIterationTime(frames.emplace_back(step()));
  stops = true;
  turn.arrive_and_wait();

  const double time = static_cast<double>(frames.size()) * kFrame;
  const double spent = std::accumulate(frames.begin(), frames.end(), 0.0);
  report(state, spent, std::move(frames), time, players);
  if (line) {
    const double clients = static_cast<double>(state.range(0)) * 6;
    state.counters["datagrams/s to a client"] = static_cast<double>(line->sent) / time / clients;
    state.counters["datagrams/s from a client"] = static_cast<double>(line->received) / time / clients;
  }
  const auto& stages = server.engine().spent;
  for (std::size_t stage = 0; stage < stages.size(); ++stage)
    if (stages[stage] / spent > 0.02)
      state.counters[std::string("% ") + eng::nameOf(static_cast<eng::Stage>(stage))] = stages[stage] / time * 100;
}
BENCHMARK_CAPTURE(matches, overKcp, false)->Arg(300)->Iterations(600)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(matches, overWebsocket, true)
    ->Arg(250)
    ->Iterations(600)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// ---- side by side
class Beat {  // frames at the pace of a program
 public:
  double wait() {  // gives the seconds since the last one
    using Seconds = std::chrono::duration<double>;
    _next = std::max(_next + std::chrono::duration_cast<Time::duration>(Seconds(kFrame)), _last);
    std::this_thread::sleep_until(_next);
    const auto now = Time::now();
    return Seconds(now - std::exchange(_last, now)).count();
  }
  double sinceWait() const { return std::chrono::duration<double>(Time::now() - _last).count(); }

 private:
  using Time = std::chrono::steady_clock;
  Time::time_point _last = Time::now(), _next = _last;
};
class Playing {  // while it lives
 public:
  Playing(Players& players, const eng::TransportAddress& server) {
    for (BusyPlayers& each : players)
      _threads.emplace_back([&each, server](const std::stop_token& stops) {
        for (Beat beat; !stops.stop_requested(); beat.wait())
          each.step(server);
      });
  }
  double worked() {
    double all = 0;
    for (std::jthread& thread : _threads) {
      clockid_t clock{};
      pthread_getcpuclockid(thread.native_handle(), &clock);
      all += secondsOf(clock);
    }
    return all;
  }

 private:
  std::vector<std::jthread> _threads;
};

void matchesInRealTime(benchmark::State& state, bool websocket) {
  BusyServer server(transport(websocket));
  Players players;
  open(server, players, state.range(0));
  Beat beat;
  const auto step = [&] {  // gives the seconds that the frame took
    server.engine().step(beat.wait());
    return beat.sinceWait();
  };
  {
    Playing playing(players, server.address);
    for (double since = 0; since < kWarmUp; since += server.hasAll() ? kFrame : 0)
      step();
  }
  for (BusyPlayers& each : players)
    each.forget();
  std::vector<double> frames;
  double spent = 0, time = 0;
  {
    Playing playing(players, server.address);
    const auto worked = [&] { return secondsOf(CLOCK_PROCESS_CPUTIME_ID) - playing.worked(); };
    const double before = worked(), began = secondsOf(CLOCK_MONOTONIC);
    for (auto _ : state)
      state.SetIterationTime(frames.emplace_back(step()));
    spent = worked() - before;
    time = secondsOf(CLOCK_MONOTONIC) - began;
  }
  state.counters["frames/s"] = static_cast<double>(frames.size()) / time;
  report(state, spent, std::move(frames), time, players);
}
BENCHMARK_CAPTURE(matchesInRealTime, overKcp, false)
    ->Arg(500)
    ->Iterations(1200)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(matchesInRealTime, overWebsocket, true)
    ->Arg(250)
    ->Iterations(1200)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// Four thousand connections whose players nobody knows come from one address, and again when they are sent away. How
// long does a player from another one knock?
void aPlayerAmongStrangers(benchmark::State& state, bool websocket) {
  BusyServer server(transport(websocket));
  Players strangers;
  for (int i = 0; i < 4000; ++i)
    strangers[static_cast<std::size_t>(i) % strangers.size()].addStranger();
  BusyPlayers room;
  server.open(0, room);
  eng::TransportAddress elsewhere = server.address;
  elsewhere.host = "::1";
  Playing knocking(strangers, server.address);
  Beat beat;
  for (double t = 0; t < 15; t += kFrame)
    server.engine().step(beat.wait());
  for (auto _ : state) {
    double t = 0;
    for (; t < 60 && !server.hasAll(); t += kFrame) {
      room.step(elsewhere);
      server.engine().step(beat.wait());
    }
    state.SetIterationTime(t);
  }
}
BENCHMARK_CAPTURE(aPlayerAmongStrangers, overKcp, false)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(aPlayerAmongStrangers, overWebsocket, true)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
}  // namespace
}  // namespace Quarnel::GameServer
