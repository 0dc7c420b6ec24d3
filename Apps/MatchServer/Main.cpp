// The match server. It has no window; its log goes to the terminal.
#include <csignal>
#include <filesystem>
#include <random>
#include <thread>
#include "Engine/Application/CommandLine.h"
#include "Engine/Base/Text.h"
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
    while ((co_await eng::next(rooms.Rooms().EventRoomClose)).roomId != wanted.roomId) {
    }
    co_await eng::nextFrame();
  }
}
// Rooms side by side. The players' numbers go on from one to the next, where as many are human as in the first.
static std::vector<GeneratedRoom> sideBySide(const GeneratedRoom& first, int count) {
  const int places = std::max(first.playersCount, static_cast<int>(first.humans.size()));
  std::vector<GeneratedRoom> all{first};
  while (std::ssize(all) < count) {
    GeneratedRoom& next = all.emplace_back(first);
    next.firstNumber = places * static_cast<int>(std::ssize(all) - 1);
    next.roomId = std::to_string(all.size());
    for (std::size_t i = 0; i < next.humans.size(); ++i)
      next.humans[i] = fmt::format("player_{}", next.firstNumber + static_cast<int>(i));
  }
  return all;
}

static void run(const std::vector<GeneratedRoom>& wanted, eng::Engine& engine) {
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
  std::vector<eng::Task<>> open;
  for (const GeneratedRoom& room : wanted)
    open.push_back(keepOpen(rooms, room));
  const auto allRun = [&] { return std::ranges::all_of(open, &eng::Task<>::running); };
  steps([&] { return !stopped && allRun(); });
  if (!allRun())
    throw std::runtime_error("A room could not be opened");
  for (const eng::Task<>& each : open)
    each.cancel();

  eng::logInfo("Closing all rooms");
  for (auto& [id, room] : std::vector(rooms.GetListRooms()))
    rooms.CloseRoomAsync(id, "server stopped").forget();
  steps([&, left = 60]() mutable { return !rooms.GetListRooms().empty() || --left > 0; });  // the last words go out
}

int main(int count, char** arguments) {
  auto wanted = GeneratedRoom::AgainstBots();
  ServerAddress address;
  int rooms = 1;
  try {
    for (const std::string_view argument : std::span(arguments, static_cast<std::size_t>(count)).subspan(1)) {
      const auto option = eng::optionIn(argument);
      if (!option) {
        fmt::print(
            "MatchServer [--option=value ...]\n\n{}\n"
            "It opens rooms, and each anew when it has closed:\n"
            "  --rooms=1            side by side; the players' numbers go on from one to the next\n{}",
            ServerAddress::Help(), GeneratedRoom::AgainstBots().Help());
        return argument == "--help" ? 0 : 2;
      }
      if (option->name == "rooms") {
        rooms = eng::numberIn<int>(option->value).value_or(0);
        if (rooms < 1 || rooms > 1000)
          throw std::invalid_argument("--rooms is a number from 1 to 1000");
      } else if (!address.Set(option->name, option->value))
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
    run(sideBySide(wanted, rooms), engine);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
