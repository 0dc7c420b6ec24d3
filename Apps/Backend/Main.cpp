// The stand-in of the backend by itself: Backend [port [player id, connection strings]]
#include <iostream>
#include <thread>
#include "Api/StandIn/Commands.h"

using namespace Quarnel::Api;
int main() {
  StandIn::Backend backend({.port = 18080});
  StandIn::Commands commands(backend);
  std::cout << backend.Address() << "\n" << commands.Help() << std::flush;
  const std::jthread time([&](std::stop_token stop) {
    while (!stop.stop_requested()) {
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      backend.Advance();
    }
  });
  for (std::string line; std::getline(std::cin, line);)
    std::cout << commands.Run(line) << std::endl;
}
