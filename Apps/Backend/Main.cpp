// The stand-in of the backend by itself, with a match server for the matches that it orders.
#include <fmt/format.h>
#include <csignal>
#include <span>
#include "Api/StandIn/Commands.h"
#include "Engine/Application/CommandLine.h"
#include "Match.Host/LocalWorld.h"

using namespace Quarnel;

static constexpr const char* help =
    "Backend [--option=value ...]\n\n"
    "  --address=127.0.0.1  where it listens; 0.0.0.0 lets other machines in\n"
    "  --port=18080\n"
    "  --save=FILE          the world goes on there; without it, it begins anew each time\n"
    "  --fresh=no           yes begins anew, also with a file\n";

static MatchHosting::LocalWorld::Settings SettingsOf(std::span<char*> arguments) {
  MatchHosting::LocalWorld::Settings settings{.port = 18080, .commands = true};
  for (const std::string_view argument : arguments) {
    const auto option = eng::optionIn(argument);
    const auto port = option ? eng::numberIn<std::uint16_t>(option->value) : std::nullopt;
    if (option && option->name == "address")
      settings.address = option->value;
    else if (option && option->name == "port" && port)
      settings.port = *port;
    else if (option && option->name == "save")
      settings.save = option->value;
    else if (option && option->name == "fresh")
      settings.fresh = option->value == "yes";
    else
      throw std::invalid_argument(help);
  }
  return settings;
}

int main(int count, char** arguments) try {
  const auto settings = SettingsOf(std::span(arguments, static_cast<std::size_t>(count)).subspan(1));
  sigset_t ends;
  sigemptyset(&ends);
  for (const int signal : {SIGINT, SIGTERM})
    sigaddset(&ends, signal);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // in all threads: the wait at the end takes them

  MatchHosting::LocalWorld world(settings);
  fmt::print("{}\n{}", world.Address(), Api::StandIn::Commands(world.Backend()).Help());
  std::fflush(stdout);
  int signal = 0;
  sigwait(&ends, &signal);
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
