/*
 * Measures the KCP transport over loopback sockets: round trips through a lossy relay, the time of
 * a server's frame, the processor time of the socket's thread, and the updates lost under a flood.
 * Each benchmark enters a Context scope before it makes a transport and sets the clock by hand
 * before the transports update. Within a frame the order is update, send, flush, so what is queued
 * in a frame can leave in it. Results come from the steady clock or from processor time and are
 * reported as counters or iteration times.
 */
#include <benchmark/benchmark.h>
#include <atomic>
#include <ctime>
#include <queue>
#include <thread>
#include "Engine/Base/Context.h"
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/UdpSocket.h"

namespace {
using eng::ByteSpan;
// Steady, so it never jumps back. Both ends live in one process, so a time written by the client
// can be compared when its echo returns.
double seconds() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
// Port 0 lets the system choose a free one.
eng::Endpoint loopback(std::uint16_t port) { return *eng::numericEndpoint("127.0.0.1", port); }

// Stands between one client and a server, and loses and delays what passes.
class Relay {
 public:
  Relay(std::uint16_t server, double loss) : server_(loopback(server)), loss_(loss) {}
  std::uint16_t port() const { return near_.port(); }
  // Takes in what both sides sent, then passes on what is due. Datagrams wait at least 25 ms and
  // then until the next call, so the delay is only as exact as the calls are frequent.
  void pump() {
    near_.receive([&](const eng::Endpoint& from, ByteSpan d) {
      client_ = from;
      carry(up_, d);
    });
    far_.receive([&](const eng::Endpoint&, ByteSpan d) { carry(down_, d); });
    deliver(up_, far_, server_);
    deliver(down_, near_, client_);
  }

 private:
  struct Datagram {
    // When it may go on, on the scale of seconds().
    double at;
    std::vector<std::uint8_t> bytes;
  };
  // The loss is drawn separately for each direction: at 5 %, 0.95 * 0.95, or about 90 % of the
  // pairs of one datagram up and one down, get through whole. The delay is the same for all, so
  // the queue stays in order of time and deliver can stop at the first datagram that is not due.
  void carry(std::queue<Datagram>& line, ByteSpan d) {
    if (!random_.chance(loss_))
      line.push({seconds() + 0.025, {d.begin(), d.end()}});
  }
  static void deliver(std::queue<Datagram>& line, eng::UdpSocket& by, const eng::Endpoint& to) {
    eng::DatagramBatch out;
    for (; !line.empty() && line.front().at <= seconds(); line.pop())
      out.add(to, line.front().bytes);
    by.send(out);
  }
  eng::Endpoint server_, client_;
  double loss_;
  eng::Random random_;
  // The client talks to near_ and the server to far_, so neither sees the other's real address.
  eng::UdpSocket near_{loopback(0)}, far_{loopback(0)};
  std::queue<Datagram> up_, down_;
};

struct Times {
  std::vector<double> took;
  // Copies the time out of the first eight bytes, since the packet may lie at an address that
  // doesn't suit a double. The packet must be at least that long.
  void arrived(const void* packet) {
    double sent;
    std::memcpy(&sent, packet, sizeof sent);
    took.push_back((seconds() - sent) * 1000);
  }
  // Sorts in place and picks by rank: of 100 times, a part of 0.95 gives index 95, the 96th
  // smallest. The minimum keeps a part of 1 inside the list.
  double share(double part) {
    if (took.empty())
      return 0;
    std::ranges::sort(took);
    return took[std::min(took.size() - 1, static_cast<std::size_t>(part * static_cast<double>(took.size())))];
  }
};

class KcpEcho {
 public:
  // The relay asks for the server's port, so server must be declared before relay and be started
  // by its own initializer. The callbacks hold this, so the object has to stay where it is.
  explicit KcpEcho(double loss) : relay(server->port(), loss) {
    server->received = [this](std::uint32_t id, ByteSpan p, int channel) { server->send(id, p, channel); };
    client->received = [this](ByteSpan p, int) { times.arrived(p.data()); };
    client->connect({"kcp", "127.0.0.1", relay.port()});
  }
  void serverFrame() {
    server->update();
    server->flush();
  }
  void clientFrame() {
    client->update();
    std::array<std::uint8_t, 60> packet{};
    // The time is written before the packet is queued, so waiting for a flush or for a repeat
    // after a loss counts as part of the round trip.
    eng::writeAt(packet, 0, seconds());
    client->send(packet, eng::channel::kOrdered);
    client->flush();
  }
  std::shared_ptr<eng::KcpServer> server = [] {
    auto s = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = "127.0.0.1", .port = 0});
    s->start();
    return s;
  }();
  std::shared_ptr<eng::KcpClient> client = std::make_shared<eng::KcpClient>();
  Relay relay;
  Times times;
};

// A reliable message a frame, echoed by the server, 25 ms each way. The argument is the loss in percent.
// libenet 1.3.17, measured beside it at 0, 5 and 20 %, took 83, 317 and 4,700 ms for 95 of 100 messages, where ours
// took 84, 96 and 152.
void reliableRoundTrip(benchmark::State& state) {
  eng::Context context;
  eng::Context::Scope scope(context);
  const double loss = static_cast<double>(state.range(0)) / 100, start = seconds();
  for (auto _ : state) {
    KcpEcho ours(loss);
    double client = 0, server = 0;  // when their next frames begin; the slightly different rates try all phases
    for (double now = 0; now < 10; now = seconds() - start) {
      ours.relay.pump();
      context.clock.realTime = now;
      if (now >= server) {
        // Added to the planned time and not to now, so a late frame shifts none of the later ones.
        // At 60.5 against 60 frames a second the two sides drift by half a frame a second, five
        // whole frames in the run.
        server += 1 / 60.5;
        ours.serverFrame();
      }
      if (now >= client) {
        client += 1 / 60.0;
        ours.clientFrame();
      }
      std::this_thread::sleep_for(std::chrono::microseconds(300));
    }
    state.counters["ms95"] = ours.times.share(0.95);
    state.counters["ms99"] = ours.times.share(0.99);
  }
}
// One iteration, because start is taken once before the loop and a run already lasts ten seconds.
BENCHMARK(reliableRoundTrip)->Arg(0)->Arg(5)->Arg(20)->Iterations(1)->Unit(benchmark::kSecond);

// A hundred players, each with a packet of 200 bytes every third frame and a small one back.
void aServerFrameWithAHundredKcpPlayers(benchmark::State& state) {
  eng::Context context;
  eng::Context::Scope scope(context);
  auto server = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = "127.0.0.1", .port = 0});
  server->connected = [&](std::uint32_t id) { server->admit(id); };
  server->start();
  std::vector<std::shared_ptr<eng::KcpClient>> clients(100);
  for (auto& client : clients) {
    client = std::make_shared<eng::KcpClient>();
    client->connect({"kcp", "127.0.0.1", server->port()});
  }
  const std::array<std::uint8_t, 200> packet{};
  int frame = 0;
  const auto play = [&] {
    // The clock moves by a sixtieth for each call, however long the call really takes.
    context.clock.realTime = ++frame / 60.0;
    for (auto& client : clients) {
      client->update();
      client->send(ByteSpan(packet).first(30), eng::channel::kLoose);
      client->flush();
    }
    // Gives the clients' datagrams time to reach the server before the measurement begins.
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    const double start = seconds();
    server->update();
    // Counts on the clients having the numbers 1 to 100. All their packets fall into the same
    // frame, so the times of two light frames and a heavy one are averaged.
    for (std::uint32_t id = 1; id <= clients.size() && frame % 3 == 0; ++id)
      server->send(id, packet, eng::channel::kOrdered);
    server->flush();
    return seconds() - start;
  };
  // Waits for the connections for at most 600 frames, ten seconds of the clock.
  while (!std::ranges::all_of(clients, &eng::KcpClient::isConnected) && frame < 600)
    play();
  for (auto _ : state)
    state.SetIterationTime(play());
}
BENCHMARK(aServerFrameWithAHundredKcpPlayers)->Iterations(600)->UseManualTime()->Unit(benchmark::kMicrosecond);

double processorTime(clockid_t of) {
  timespec t{};
  clock_gettime(of, &t);
  return static_cast<double>(t.tv_sec) + static_cast<double>(t.tv_nsec) * 1e-9;
}
// The time that the thread of the server's socket spends on the players of a hundred matches, who are spread over the
// frame.
void theSocketsThreadWithSixHundredPlayers(benchmark::State& state) {
  // 600 players over 17 ticks make 35 or 36 of them active in each millisecond.
  constexpr int kPlayers = 600, kFrame = 17;  // ms
  eng::Context context;
  eng::Context::Scope scope(context);
  auto server = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = "127.0.0.1", .port = 0});
  std::vector<std::uint32_t> players;
  server->connected = [&](std::uint32_t id) {
    server->admit(id);
    players.push_back(id);
  };
  server->start();
  std::vector<std::shared_ptr<eng::KcpClient>> clients;
  const std::array<std::uint8_t, 200> packet{};
  const double start = seconds();
  double others = 0, began = 0;
  int tick = 0;
  const auto play = [&](int ticks) {
    // A tick is a millisecond of real time. A tick that begins late doesn't wait, so the loop
    // catches up with its plan.
    for (const int end = tick + ticks; tick < end; ++tick) {
      while (seconds() < start + tick * 0.001)
        std::this_thread::sleep_for(std::chrono::microseconds(100));
      context.clock.realTime = seconds() - start;
      // One new client a tick, so the last is made after 600 of the 3,000 ticks that come before
      // the measurement.
      if (clients.size() < kPlayers) {
        clients.push_back(std::make_shared<eng::KcpClient>());
        clients.back()->connect({"kcp", "127.0.0.1", server->port()});
      }
      for (auto i = static_cast<std::size_t>(tick % kFrame); i < clients.size(); i += kFrame) {
        clients[i]->update();
        // Each client sends on every third of its turns, shifted by its index: at tick 34, in the
        // third round, client 34 sends (2 + 34 = 36) while clients 0 and 17 don't.
        if ((static_cast<std::size_t>(tick / kFrame) + i) % 3 == 0)
          clients[i]->send(ByteSpan(packet).first(30), eng::channel::kLoose);
        clients[i]->flush();
      }
      if (tick % kFrame != 0)
        continue;
      server->update();
      for (const std::uint32_t id : players)
        if ((static_cast<std::uint32_t>(tick / kFrame) + id) % 3 == 0)
          server->send(id, packet, eng::channel::kOrdered);
      server->flush();
    }
  };
  const auto thread = [] {  // there is no other
    // What the whole process used less what the calling thread used, so it has to be called from
    // the thread that runs play.
    return processorTime(CLOCK_PROCESS_CPUTIME_ID) - processorTime(CLOCK_THREAD_CPUTIME_ID);
  };
  play(3000);
  for (auto _ : state) {
    others = thread();
    began = seconds();
    play(5000);
    // Half a second of processor time in five seconds of real time would give 10.
    state.counters["% of a core"] = (thread() - others) / (seconds() - began) * 100;
  }
  state.counters["players"] = static_cast<double>(players.size());
}
BENCHMARK(theSocketsThreadWithSixHundredPlayers)->Iterations(1)->Unit(benchmark::kSecond);

// Sixteen players get 20 loose updates a second while strangers send 50,000 datagrams a second.
void updatesLostUnderAFlood(benchmark::State& state) {
  eng::Context context;
  eng::Context::Scope scope(context);
  auto server = std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = "127.0.0.1", .port = 0});
  server->start();
  std::vector<std::shared_ptr<eng::KcpClient>> clients(16);
  std::size_t sent = 0, arrived = 0;
  for (auto& client : clients) {
    client = std::make_shared<eng::KcpClient>();
    client->received = [&](ByteSpan, int) { ++arrived; };
    client->connect({"kcp", "127.0.0.1", server->port()});
  }
  std::atomic<bool> attacks = false, ends = false;
  std::atomic<std::size_t> garbage = 0;
  // The thread has its own socket, generator and batch; apart from the port, which is copied, it
  // shares only the three atomics.
  std::thread strangers([&, port = server->port()] {
    eng::UdpSocket socket(loopback(0));
    eng::Random random;
    eng::DatagramBatch out;
    // The plan advances by fixed milliseconds, and 50 datagrams in each make 50,000 a second; a
    // late round is made up for.
    for (double next = seconds(); !ends; next += 0.001) {
      while (seconds() < next)
        std::this_thread::sleep_for(std::chrono::microseconds(100));
      for (int i = 0; attacks && i < 50; ++i) {
        std::array<std::uint8_t, 300> bytes;
        std::ranges::generate(bytes, [&] { return static_cast<std::uint8_t>(random.bits()); });
        bytes[4] = static_cast<std::uint8_t>(81 + i % 5);
        out.add(loopback(port), bytes);
      }
      socket.send(out);
      // Must come before clear, which empties the batch.
      garbage += out.size();
      out.clear();
    }
  });
  for (auto _ : state) {
    const double start = seconds();
    for (int frame = 0; frame < 60 * 5; ++frame) {
      while (seconds() < start + frame / 60.0)
        std::this_thread::sleep_for(std::chrono::microseconds(500));
      context.clock.realTime = seconds() - start;
      attacks = frame > 60;
      server->update();
      // The first second is left for connecting and the last ten frames for stragglers. Updates go
      // out on frames 63, 66 and so on to 288, which is 76 times 16, or 1,216. A client that never
      // connected shows up as lost updates.
      for (std::uint32_t id = 1; id <= clients.size() && frame > 60 && frame % 3 == 0 && frame < 60 * 5 - 10; ++id) {
        server->send(id, std::array<std::uint8_t, 200>{}, eng::channel::kLoose);
        ++sent;
      }
      server->flush();
      for (auto& client : clients) {
        client->update();
        client->flush();
      }
    }
    state.counters["sent"] = static_cast<double>(sent);
    state.counters["lost"] = static_cast<double>(sent - arrived);
    // The flood runs from frame 61 to 299, which is about four seconds.
    state.counters["strangers_per_s"] = static_cast<double>(garbage) / 4;
  }
  // Must be set before the join, or the thread would never leave its loop. The join has to come
  // before the end of the function, whose variables the thread uses.
  ends = true;
  strangers.join();
}
BENCHMARK(updatesLostUnderAFlood)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
