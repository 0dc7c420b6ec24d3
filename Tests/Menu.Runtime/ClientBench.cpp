// The cost of the whole game for a processor that paints the picture itself, at 1920 x 1080: screens that open, the
// mouse over the store, the way into a battle, and the battle. One run plays it all, in real time. Most figures are the
// processor's time for the frame loop's thread; those on the clock count its waits as well.
#include <benchmark/benchmark.h>
#include <algorithm>
#include <numeric>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Window/Input.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Match.Host/LocalWorld.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Menu.Runtime/Shell/Program/WindowedProgram.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Engine/Base/TestFolder.h"

namespace Quarnel::Menu {
namespace {
double threadTime() {
  timespec t{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
  return static_cast<double>(t.tv_sec) * 1000 + static_cast<double>(t.tv_nsec) * 1e-6;
}

struct Frames {  // ms of each
  std::vector<double> processor, clock;
};

// Plays by itself, and notes what each frame takes.
class Player {
 public:
  Frames screens, store, opening, battle;

  explicit Player(eng::Engine& engine) {
    engine.measures = true;
    _everyFrame.on(engine.receive, [this, &engine] {
      const double now = threadTime();
      if (_frames) {
        _frames->processor.push_back(now - _last);
        _frames->clock.push_back(std::reduce(engine.spent.begin(), engine.spent.end()) * 1000);
      }
      _last = now;
      engine.spent = {};
    });
    _plays = play();
  }

 private:
  eng::Task<> play() {
    while (!MenuViewChanger::MainMenuReady())
      co_await eng::nextFrame();
    co_await eng::delay(3);
    _frames = &screens;
    for (const char* screen : {"hangar", "wallet", "leaderboards", "friends", "store"}) {
      FrameOpener::Current().Open(screen);
      co_await eng::delay(1);
    }
    _frames = &store;
    for (int frame = 0; frame < 600; ++frame) {
      eng::the<eng::Input>().put(
          {.kind = eng::InputEvent::PointerMove, .at = {static_cast<float>(frame * 9 % 1900), 500}});
      co_await eng::nextFrame();
    }
    _frames = &opening;
    const auto tank = Client::Game::Get<Client::GarageSystem>()->SelectedTank();
    Client::Game::Get<Client::MatchmakingSystem>()->SearchAsync(tank, "death_match", 25).forget();
    while (eng::Engine::current().first<MenuViewChanger>())
      co_await eng::nextFrame();
    while (!eng::the<BattleDataModel>().LivingLocalPlayer())
      co_await eng::nextFrame();
    co_await eng::delay(5);
    _frames = &battle;
    co_await eng::delay(10);
    eng::the<eng::ApplicationServices>().quits = true;
  }
  Frames* _frames = nullptr;
  double _last = 0;
  eng::Subscriptions _everyFrame;
  eng::Latest _plays;
};

double mean(const std::vector<double>& all) {
  return std::accumulate(all.begin(), all.end(), 0.0) / static_cast<double>(all.size());
}
double dearestInAHundred(std::vector<double> all) {
  std::ranges::sort(all);
  return all[all.size() * 99 / 100];
}
void theGame(benchmark::State& state) {
  const TestFolder data;
  ::setenv("XDG_DATA_HOME", data.folder.c_str(), 1);
  ::setenv("SDL_VIDEODRIVER", "dummy", 1);  // a window that nobody sees
  ::setenv("SDL_AUDIODRIVER", "dummy", 1);
  for (auto _ : state) {
    WindowedProgram program({.title = "Bench", .width = 1920, .height = 1080}, {});
    program.engine.log.target = {};
    MatchHosting::LocalWorld world({});
    eng::the<eng::ApplicationServices>().startSettings["server_api_url"] = world.Address();
    program.engine.provide<GameServer::IMapInstanceService>(std::make_unique<GameServer::MapInstanceServiceObject>());
    auto signIn = Client::Game::Get<Client::AuthorizationSystem>()->AuthOverDeviceIdAsync({.DeviceId = "bench"});
    while (signIn.running())
      program.engine.step(0.001);
    Player player(program.engine);
    program.Run("scenes/1_Menu.xml");
    state.counters["ms of the longest frame when a screen opens"] = std::ranges::max(player.screens.processor);
    state.counters["ms of the longest frame when a screen opens, on the clock"] =
        std::ranges::max(player.screens.clock);
    state.counters["ms of a frame while the mouse moves"] = mean(player.store.processor);
    state.counters["ms of the dearest of a hundred such"] = dearestInAHundred(player.store.processor);
    state.counters["ms of the longest frame into a battle"] = std::ranges::max(player.opening.processor);
    state.counters["ms of the longest frame into a battle, on the clock"] = std::ranges::max(player.opening.clock);
    state.counters["ms of a frame in a battle"] = mean(player.battle.processor);
    state.counters["ms of the dearest of a hundred there"] = dearestInAHundred(player.battle.processor);
  }
}
BENCHMARK(theGame)->Iterations(1)->Unit(benchmark::kSecond);
}  // namespace
}  // namespace Quarnel::Menu
