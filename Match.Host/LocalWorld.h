// The stand-in of the backend with a match server that plays its matches: all that a client needs, in one program, on a
// thread of its own.
//
//   LocalWorld world({.save = "world.json"});
//   settings["server_api_url"] = world.Address();
#pragma once
#include <atomic>
#include <thread>
#include "Api/StandIn/Backend.h"
#include "Engine/Transport/Transport.h"
#include "Match.Host/OrderInbox.h"

namespace Quarnel::MatchHosting {
class LocalWorld {
 public:
  struct Settings {
    std::string address = "127.0.0.1";  // "0.0.0.0" lets other machines in
    std::uint16_t port = 0;             // of the backend; 0: any free one
    std::uint16_t matchPort = 0;        // of its matches
    std::filesystem::path save = {};    // none: nothing is saved
    bool fresh = false;                 // begins anew
    bool commands = false;              // takes those of Api/StandIn/Commands.h from the terminal
  };
  explicit LocalWorld(Settings settings);  // an error names the port that is taken
  ~LocalWorld();                           // saves; matches that are still played return their stakes

  std::string Address() const { return _backend.Address(); }
  Api::StandIn::Backend& Backend() { return _backend; }

 private:
  void Live();
  const std::string _address;
  const bool _takesCommands;
  OrderInbox _orders;
  Api::StandIn::Backend _backend;
  const std::shared_ptr<eng::ServerTransport> _transport;  // of the matches
  std::atomic<bool> _ends = false;
  std::thread _thread;
};
}  // namespace Quarnel::MatchHosting
