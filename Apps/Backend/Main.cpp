// The stand-in of the backend by itself, with a match server for the matches that it orders.
#include <arpa/inet.h>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <csignal>
#include <span>
#include "Api/StandIn/Commands.h"
#include "Engine/Application/CommandLine.h"
#include "Engine/Application/DesktopServices.h"
#include "Match.Host/LocalWorld.h"
#include "Match.Host/Terminal.h"

using namespace Quarnel;

static constexpr const char* help =
    "Backend [--option=value ...]\n\n"
    "  --address=127.0.0.1  where it listens; 0.0.0.0 lets other machines in\n"
    "  --port=18080\n"
    "  --match-port=0       where its matches are played, over UDP; 0 is any free port\n"
    "  --save=FILE          where its accounts are kept, if not beside the game's own world; --save= keeps none\n"
    "  --fresh=no           yes begins anew\n"
    "  --verbose=no         whether the log tells everything\n";

// Begins with the defaults of this program and lets each option overwrite one field, so the last
// of two equal options wins: --port=1 --port=2 leaves 2. A name that no branch knows goes to
// refuse().
static MatchHosting::LocalWorld::Settings SettingsOf(std::span<char*> arguments) {
  MatchHosting::LocalWorld::Settings settings{
      .port = 18080, .save = eng::DesktopServices("Quarnel", "", {}).dataFile("backend.json"), .commands = true};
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

// The addresses of this machine in its networks.
static std::vector<std::string> HostsInNetworks() {
  std::vector<std::string> hosts;
  ifaddrs* first = nullptr;
  // On failure the list stays empty, and main just prints no further addresses.
  if (getifaddrs(&first) != 0)
    return hosts;
  // An interface may come without an address, so the pointer is tested before its family is read.
  // Only IPv4 gets through, which makes the cast to sockaddr_in valid. push_back copies the text
  // before the next inet_ntoa overwrites its buffer.
  for (const ifaddrs* each = first; each; each = each->ifa_next)
    if (each->ifa_addr && each->ifa_addr->sa_family == AF_INET && (each->ifa_flags & IFF_RUNNING) &&
        !(each->ifa_flags & IFF_LOOPBACK))
      hosts.push_back(inet_ntoa(reinterpret_cast<const sockaddr_in*>(each->ifa_addr)->sin_addr));
  freeifaddrs(first);
  return hosts;
}

int main(int count, char** words) try {
  const auto arguments = std::span(words, static_cast<std::size_t>(count)).subspan(1);
  // Asked before SettingsOf, which has no branch for help and would refuse it.
  if (std::ranges::any_of(arguments, [](std::string_view word) { return word == "--help" || word == "-h"; })) {
    fmt::print("{}", help);
    return 0;
  }
  eng::showLogFrom(eng::LogLevel::Notice);
  const auto settings = SettingsOf(arguments);
  // The signals are blocked before the world is made, since a new thread inherits the mask of the
  // one that starts it.
  sigset_t ends;
  sigemptyset(&ends);
  for (const int signal : {SIGINT, SIGTERM})
    sigaddset(&ends, signal);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // in all threads: the wait at the end takes them

  std::signal(SIGPIPE, SIG_IGN);  // it goes on when nobody reads its words any more
  MatchHosting::LocalWorld world(settings);
  const std::string address = world.Address();
  fmt::print("{}\n", address);
  // A wildcard is nothing that another machine can call, so the real addresses are printed
  // instead, with the port cut from the last colon on, such as :18080.
  if (settings.address == "0.0.0.0" || settings.address == "::")
    for (const std::string& host : HostsInNetworks())
      fmt::print("http://{}{}  for other machines\n", host, address.substr(address.rfind(':')));
  if (MatchHosting::Terminal::HasSomebody())
    fmt::print("{}", Api::StandIn::Commands(world.Backend()).Help());
  // Into a pipe or a file the output is buffered; without this a reader might get no address while
  // the program waits below.
  std::fflush(stdout);
  int signal = 0;
  // Sleeps until one of the two signals arrives. Then main ends normally, which destroys the world
  // and returns 0.
  sigwait(&ends, &signal);
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
