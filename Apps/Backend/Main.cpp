// The stand-in of the backend by itself: Backend [port [player id, connection strings]]
// It takes commands from standard input, and prints them at its start.
#include <fmt/format.h>
#include <unistd.h>
#include <iostream>
#include <sstream>
#include <thread>
#include "Api/StandIn/Backend.h"

using namespace Quarnel::Api;

struct Command {
  const char* example;
  std::function<void(const std::string& word, int number)> run;
};
static std::vector<Command> CommandsOf(StandIn::Backend& backend) {
  return {
      {"fail /game/store 503", [&](const std::string& path, int status) { backend.Fail(path, {.status = status}); }},
      {"silence /game/store",
       [&](const std::string& path, int) { backend.Fail(path, {.way = StandIn::HttpAnswer::Way::Silent}); }},
      {"mend", [&](const std::string&, int) { backend.Mend(); }},
      {"cut", [&](const std::string&, int) { backend.CloseStreams(); }},
      {"befriend clara", [&](const std::string& id, int) { backend->FriendRequestArrives(id); }},
      {"accept clara", [&](const std::string& id, int) { backend->AnswersFriendRequest(id, true); }},
      {"online dmitri", [&](const std::string& id, int) { backend->ComesOnline(id); }},
      {"invite anna", [&](const std::string& id, int) { backend->GroupInviteArrives(id); }},
      {"join anna", [&](const std::string& id, int) { backend->AnswersGroupInvite(id, true); }},
      {"offer fast_match",
       [&](const std::string& type, int) { backend->OfferArrives({.Type = type, .NetworkVersion = 15}); }},
      {"agree anna", [&](const std::string& id, int) { backend->AnswersOffer(id, true); }},
      {"match", [&](const std::string&, int) { backend->GoOn(); }},
      {"deposit usd 20", [&](const std::string&, int usd) { backend->DepositArrives(usd); }},
      {"version 2.0.0", [&](const std::string& version, int) { backend->VersionAppears(version); }},
      {"logout elsewhere",
       [&](const std::string& why, int) { backend->LogOut(LogoutCause::EnterFromAnotherDevice, why); }}};
}
static void Run(const std::vector<Command>& commands, const std::string& line) {
  std::string name, word;
  int number = 500;
  std::istringstream(line) >> name >> word >> number;
  for (const Command& command : commands)
    if (!name.empty() &&
        std::string_view(command.example).substr(0, std::string_view(command.example).find(' ')) == name)
      try {
        return command.run(word, number);
      } catch (const StandIn::Refusal& refusal) {
        std::cout << refusal.message << std::endl;
        return;
      }
  std::cout << "Unknown command" << std::endl;
}

int main(int count, char** arguments) {
  StandIn::MatchPlace place;
  if (count > 2)
    place.playerId = arguments[2];
  if (count > 3)
    place.connections.assign(arguments + 3, arguments + count);
  StandIn::Backend backend(static_cast<std::uint16_t>(count > 1 ? std::atoi(arguments[1]) : 18080), place);
  const std::vector<Command> commands = CommandsOf(backend);
  std::cout << backend.Address() << "\n";
  for (const Command& command : commands)
    std::cout << "  " << command.example << "\n";
  std::cout << std::flush;

  const std::jthread time([&] {
    for (;;) {
      std::this_thread::sleep_for(std::chrono::seconds(3));
      if (backend->State() != MatchSearchState::Game)  // searches find a match by themselves; its end is a command
        backend->GoOn();
    }
  });
  for (std::string line; std::getline(std::cin, line);)
    Run(commands, line);
  pause();  // without anyone to command it, it serves until it is stopped
}
