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
    "  --match-port=0       where its matches are played, over UDP; 0 is any free port\n"
    "  --save=FILE          the world goes on there; without it, it begins anew each time\n"
    "  --fresh=no           yes begins anew, also with a file\n"
    "  --verbose=no         whether the log tells everything\n";

static MatchHosting::LocalWorld::Settings SettingsOf(std::span<char*> arguments) {
  MatchHosting::LocalWorld::Settings settings{.port = 18080, .commands = true};
  for (const std::string_view argument : arguments) {
    const auto option = eng::optionOf(argument);
    if (option.name == "address")
      settings.address = option.value;
    else if (option.name == "port")
      settings.port = option.port();
    else if (option.name == "match-port")
      settings.matchPort = option.port();
    else if (option.name == "save")
      settings.save = option.value;
    else if (option.name == "fresh")
      settings.fresh = option.isYes();
    else if (option.name == "verbose")
      eng::showLogFrom(option.isYes() ? eng::LogLevel::Info : eng::LogLevel::Notice);
    else
      option.refuse();
  }
  return settings;
}

int main(int count, char** words) try {
  const auto arguments = std::span(words, static_cast<std::size_t>(count)).subspan(1);
  if (std::ranges::any_of(arguments, [](std::string_view word) { return word == "--help" || word == "-h"; })) {
    fmt::print("{}", help);
    return 0;
  }
  eng::showLogFrom(eng::LogLevel::Notice);
  const auto settings = SettingsOf(arguments);
  sigset_t ends;
  sigemptyset(&ends);
  for (const int signal : {SIGINT, SIGTERM})
    sigaddset(&ends, signal);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // in all threads: the wait at the end takes them

  std::signal(SIGPIPE, SIG_IGN);  // it goes on when nobody reads its words any more
  MatchHosting::LocalWorld world(settings);
  fmt::print("{}\n{}", world.Address(), Api::StandIn::Commands(world.Backend()).Help());
  std::fflush(stdout);
  int signal = 0;
  sigwait(&ends, &signal);
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
