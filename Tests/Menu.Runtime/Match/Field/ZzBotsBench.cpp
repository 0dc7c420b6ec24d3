#include <benchmark/benchmark.h>
#include "GameServer/Hosting/GeneratedRoom.h"
#include "Tests/Menu.Runtime/Match/Field/FieldWorld.h"
using namespace Quarnel;
static void zzpictures(benchmark::State& state) {
  for (auto _ : state) {
    Menu::FieldWorld world;
    GameServer::GeneratedRoom room;
    const char* mode = std::getenv("MODE");
    room.matchModeType = static_cast<GameServer::MatchModeType>(mode ? std::atoi(mode) : 0);
    room.teams = mode && *mode != '0';
    room.mapName = std::getenv("MAP") ? std::getenv("MAP") : "Map_01";
    room.humans = {"player_0"};
    room.enableBots = true;
    room.tankCharacteristics = {.Armor = 200000, .Damage = 15000};
    { eng::Context c; eng::Context::Scope s(c); world.request = room.Request(); }
    world.request.RoomTimings = GameServer::RoomTimings{0, 3, 75};
    world.playOn(room.mapName);
    world.start();
    auto& p = world.watch("player_0");
    world.run(std::atof(std::getenv("FROM")));
    for (int i = 0; i < 12; ++i) {
      world.save(p, "bots" + std::string(1, char('a' + i)), 1280, 720);
      world.run(0.25);
    }
  }
}
BENCHMARK(zzpictures)->Iterations(1);
