// The match server. It has no window; its log goes to the terminal.
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <random>
#include <thread>
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Hosting/GeneratedRoom.h"
#include "GameServer/Hosting/RoomManagerServer.h"
#include "GameServer/Hosting/StartServer.h"

using namespace Quarnel::GameServer;

static constexpr auto kHelp =
    "MatchServer [--option=value ...]\n\n"
    "  --host=10.0.0.5      the address to listen at; all of this machine when left out\n"
    "  --kcp=7777 --ws=7778 the ports for reliable UDP and for websockets\n"
    "  --certificate=FILE --key=FILE   PEM files, for websockets over TLS\n\n"
    "It opens one room, and the next one when that has closed:\n";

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
  constexpr std::chrono::duration<double> frame(1 / 60.0);
  const auto steps = [&](auto goesOn) {
    for (auto last = Time::now(); goesOn();) {
      std::this_thread::sleep_until(last + std::chrono::duration_cast<Time::duration>(frame));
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
    for (int i = 1; i < count; ++i) {
      const std::string_view argument = arguments[i];
      const auto equals = argument.find('=');
      if (!argument.starts_with("--") || equals == argument.npos) {
        std::printf("%s%s", kHelp, GeneratedRoom::AgainstBots().Help().c_str());
        return argument == "--help" ? 0 : 2;
      }
      const auto option = argument.substr(2, equals - 2);
      const std::string value(argument.substr(equals + 1));
      const auto port = [&] {
        const auto number = eng::numberIn<std::uint16_t>(value);
        return number ? *number : throw std::invalid_argument(fmt::format("--{} is a port", option));
      };
      if (option == "host")
        address.host = value;
      else if (option == "kcp")
        address.kcpPort = port();
      else if (option == "ws")
        address.webSocketPort = port();
      else if (option == "certificate")
        address.certificateFile = value;
      else if (option == "key")
        address.keyFile = value;
      else
        wanted.Set(option, value);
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
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
