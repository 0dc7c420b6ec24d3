// The match server. It has no window; its log goes to the terminal.
#include <csignal>
#include <filesystem>
#include <random>
#include <thread>
#include "Engine/Application/CommandLine.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "GameServer/Hosting/RoomManagerServer.h"
#include "GameServer/Hosting/StartServer.h"

using namespace Quarnel::GameServer;

static volatile std::sig_atomic_t stopped = 0;

static eng::Task<> keepOpen(RoomManagerServer& rooms, GeneratedRoom wanted) {
  for (;;) {
    RoomCreateData request = wanted.Request();
    request.noWaitFirstPlayer = false;
    co_await rooms.CreateRoom(std::move(request));
    co_await eng::next(rooms.Rooms().EventRoomClose);
    co_await eng::nextFrame();
  }
}

static void run(const GeneratedRoom& wanted, eng::Engine& engine) {
  using Time = std::chrono::steady_clock;
  constexpr auto frame = std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(1 / 60.0));
  const auto steps = [&](auto goesOn) {
    for (auto last = Time::now(), next = last; goesOn();) {
      next = std::max(next + frame, last);  // the beat stays, but frames that were missed are not made up for
      std::this_thread::sleep_until(next);
      const auto now = Time::now();
      engine.step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
  };
  engine.changeScene("scenes/MatchServer.xml").forget();
  engine.step(0);
  engine.step(0);
  if (!eng::the<eng::NetServer>().active())  // the log says why
    throw std::runtime_error("The server could not start");
  auto& rooms = *engine.first<RoomManagerServer>();
  const eng::Task<> open = keepOpen(rooms, wanted);
  steps([&] { return !stopped && open.running(); });
  if (!open.running())
    throw std::runtime_error("The room could not be opened");
  open.cancel();

  eng::logInfo("Closing all rooms");
  for (auto& [id, room] : std::vector(rooms.GetListRooms()))
    rooms.CloseRoomAsync(id, "server stopped").forget();
  steps([&, left = 60]() mutable { return !rooms.GetListRooms().empty() || --left > 0; });  // the last words go out
}

int main(int count, char** arguments) {
  auto wanted = GeneratedRoom::AgainstBots();
  ServerAddress address;
  try {
    for (const std::string_view argument : std::span(arguments, static_cast<std::size_t>(count)).subspan(1)) {
      const auto option = eng::optionIn(argument);
      if (!option) {
        fmt::print(
            "MatchServer [--option=value ...]\n\n{}\nIt opens one room, and the next one when that has closed:\n{}",
            ServerAddress::Help(), GeneratedRoom::AgainstBots().Help());
        return argument == "--help" ? 0 : 2;
      }
      if (!address.Set(option->name, option->value))
        wanted.Set(option->name, option->value);
    }
    const auto resources = std::filesystem::read_symlink("/proc/self/exe").replace_filename("Resources");
    eng::Engine engine(std::make_shared<eng::Library>(resources.string(), eng::Library::Server),
                       std::random_device()());
    eng::Context::Scope scope(engine);
    engine.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
    eng::the<ServerAddress>() = address;
    for (const int signal : {SIGINT, SIGTERM})
      std::signal(signal, [](int) { stopped = 1; });
    run(wanted, engine);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
