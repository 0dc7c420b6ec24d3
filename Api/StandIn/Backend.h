// A stand-in for the game's backend, for tests and for playing where the real one can't be reached.
//
//   StandIn::Backend backend;                          // clients reach it at backend.Address()
//   backend->GroupInviteArrives("boris");              // something happens in its world
//   backend->Tell(UserEventDataTank{.TankId = "x"});   // or only a live event comes
//   backend.Fail("/game/store", {.status = 503});      // the store fails from now on
#pragma once
#include <mutex>
#include "Api/StandIn/CallArguments.h"
#include "Api/StandIn/World.h"

namespace Quarnel::Api::StandIn {
class Backend {
 public:
  explicit Backend(std::uint16_t port = 0, MatchPlace place = {});
  std::string Address() const { return "http://127.0.0.1:" + std::to_string(server_.Port()); }

  // Every request to this path and what lies below it is answered so, until `Mend`.
  void Fail(std::string path, HttpAnswer answer);
  void Mend();
  void CloseStreams() { server_.CloseStreams(); }  // of live events

  // Keeps requests out of the world while an expression works on it.
  class Access {
   public:
    World* operator->() { return &world_; }

   private:
    friend Backend;
    Access(World& world, std::mutex& mutex) : world_(world), lock_(mutex) {}
    World& world_;
    const std::unique_lock<std::mutex> lock_;
  };
  Access operator->() { return {world_, mutex_}; }

 private:
  struct Route {
    std::string request;
    bool signedIn;
    std::function<std::string(World&, CallArguments&)> answer;
  };
  static std::vector<Route> Routes();
  HttpAnswer Answer(const HttpCall& call);
  HttpAnswer AnswerFromWorld(const HttpCall& call);

  const std::vector<Route> routes_ = Routes();
  std::mutex mutex_;
  std::vector<std::pair<std::string, HttpAnswer>> faults_;  // the latest first
  World world_;
  HttpServer server_;  // last, since it calls the others
};
}  // namespace Quarnel::Api::StandIn
