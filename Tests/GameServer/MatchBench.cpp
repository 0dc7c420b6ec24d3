// What a match server needs for its matches. The clients are bare connections: they press random keys and read nothing.
#include <benchmark/benchmark.h>
#include "Engine/Net/NetClass.h"
#include "Engine/Net/NetHandlers.h"
#include "Engine/Net/NetMessages.h"
#include "Match.Shared/NetworkVersion.h"
#include "Tests/Engine/Net/NoWire.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
namespace {
constexpr int kTanks = 6;
constexpr double kFrame = 1 / 60.0;

struct BusyServer {
  MatchWorld world;
  std::unique_ptr<MatchWorld::Process> process;
  std::unique_ptr<eng::Context::Scope> scope;
  std::shared_ptr<NoWire> wire = std::make_shared<NoWire>();
  std::vector<eng::Ref<NetworkTank>> tanks;  // the one of connection i + 1 is at i
  eng::Random random{7};
  int frame = 0;

  explicit BusyServer(int rooms) {
    for (std::size_t y = 4; y < 64; y += 12)
      for (std::size_t x = 4; x < 64; x += 12)
        for (std::size_t i = 0; i < 4; ++i)
          world.rows[y][x + i] = (x + y) % 24 ? '#' : 'x';
    process = std::make_unique<MatchWorld::Process>(world, MatchWorld::library(eng::Library::Server));
    process->engine.log.target = [](eng::LogLevel, const std::string&) {};
    scope = std::make_unique<eng::Context::Scope>(process->engine);
    process->first<GameNetworkManager>().StartServer(wire);
    for (int room = 0; room < rooms; ++room) {
      RoomCreateData request;
      request.MapName = "drawn";
      request.RoomId = std::to_string(room);
      request.MatchGuid = eng::Guid::fresh(random);
      request.RoomTimings = RoomTimings{0, 0, 100'000};
      request.noWaitFirstPlayer = true;
      for (int i = 0; i < kTanks; ++i) {
        PlayerData& player = request.players.emplace_back();
        player.playerId = std::to_string(room * kTanks + i);
        player.tank.emplace();
        player.tank->tankCharacteristics.emplace().Armor = 2'000'000'000;  // nobody leaves the bench
      }
      process->first<RoomManagerServer>().CreateRoom(request).forget();
    }
    for (int i = 0; i < rooms * kTanks; ++i) {
      const auto connection = static_cast<std::uint32_t>(i + 1);
      wire->connected(connection);
      eng::Writer first;
      first.put(0.0);
      eng::writeMessage(first, ClientAuthRequestMessage{std::to_string(i), Match::NetworkVersion::Version});
      first.put(static_cast<std::uint16_t>(eng::NetMessage::Ready));
      wire->received(connection, first.bytes, 0);
      tanks.emplace_back(
          process->first<RoomManager>().TryGetRoomByConnection(connection)->GetRoomPlayer(std::to_string(i))->tank);
    }
    for (int i = 0; i < 300; ++i)
      step();
    wire->bytes = 0;
  }
  ~BusyServer() {
    scope.reset();
    process.reset();
  }
  void pressKeys(std::size_t i) {
    NetworkTankPlayerInput& input = tanks[i]->TankInput();
    const int direction = random.below(4);
    const PlayerInputMessage keys{true, direction == 0, direction == 1, direction == 2, direction == 3};
    eng::Writer arguments, packet;
    eng::Wire<PlayerInputMessage>::write(arguments, keys);
    packet.put(0.0);
    packet.put(static_cast<std::uint16_t>(eng::NetMessage::Command));
    packet.put(input.netId());
    packet.put(input.netIndex());
    packet.put(input.type().net->calls[0].id);
    packet.put(static_cast<std::uint32_t>(arguments.size() + 1));
    packet.put(arguments.bytes);
    wire->received(static_cast<std::uint32_t>(i + 1), packet.bytes, 0);
  }
  void step() {  // each client sends its keys every third frame, all of them spread evenly
    for (auto i = static_cast<std::size_t>(frame++ % 3); i < tanks.size(); i += 3)
      pressKeys(i);
    process->engine.step(kFrame);
  }
};

void serverFrames(benchmark::State& state) {
  BusyServer server(static_cast<int>(state.range(0)));
  eng::Engine& engine = server.process->engine;
  engine.measures = true;
  engine.spent = {};
  for (auto _ : state)
    server.step();
  const double frames = static_cast<double>(state.iterations()), rooms = static_cast<double>(state.range(0));
  double all = 0;
  for (const double seconds : engine.spent)
    all += seconds;
  state.counters["us a match"] = all / frames / rooms * 1e6;
  state.counters["% of a core"] = all / frames / kFrame * 100;
  state.counters["kB/s a client"] = server.wire->bytes / frames / kFrame / rooms / kTanks / 1000;
  for (std::size_t stage = 0; stage < engine.spent.size(); ++stage)
    if (engine.spent[stage] / all > 0.02)
      state.counters[eng::nameOf(static_cast<eng::Stage>(stage))] = engine.spent[stage] / frames / rooms * 1e6;
}
BENCHMARK(serverFrames)
    ->Name("aServerFrameWithMatchesOfSixTanks")
    ->Arg(1)
    ->Arg(100)
    ->Arg(500)
    ->Unit(benchmark::kMicrosecond);
}  // namespace
}  // namespace Quarnel::GameServer
