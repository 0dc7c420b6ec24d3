// A stand-in for the game's backend, for tests and for playing where the real one can't be reached.
//
//   StandIn::Backend backend;                          // clients reach it at backend.Address()
//   backend->GroupInviteArrives("boris");              // something happens in the player's world
//   backend->Tell(UserEventDataTank{.TankId = "x"});   // or only a live event comes
//   backend.Fail("/game/store", {.status = 503});      // the store fails from now on
#pragma once
#include <mutex>
#include "Api/StandIn/Accounts.h"
#include "Api/StandIn/Attempts.h"
#include "Api/StandIn/CallArguments.h"
#include "Api/StandIn/SaveFile.h"
#include "Engine/Application/Resources.h"

namespace Quarnel::Api::StandIn {
class Backend {
 public:
  struct Settings {
    std::string address = "127.0.0.1";  // where it listens; "0.0.0.0" for all addresses of this machine
    std::uint16_t port = 0;             // any free one
    MatchHost* host = nullptr;          // without it no match is ever opened
    std::filesystem::path save = {};    // none: nothing is saved
    SaveFile::Start start = SaveFile::Start::Continue;
  };
  explicit Backend(Settings settings);
  Backend() : Backend(Settings()) {}
  ~Backend();  // saves
  std::string Address() const { return "http://" + _server.Address(); }
  bool IsFresh() const { return _isFresh; }        // its world has just been made
  bool IsSaved() const { return _file.IsOpen(); }  // it will be found again
  std::string Trouble();                           // of the saved game, as SaveFile tells it

  void Advance();                        // to be called all the time: what is due happens, and is saved
  void Skip(std::chrono::seconds time);  // the worlds' clock goes that much ahead

  // Every request to this path and what lies below it is answered so, until `Mend`.
  void Fail(std::string path, HttpAnswer answer);
  void Delay(double seconds);  // of all answers
  void Mend();
  void CloseStreams() { _server.CloseStreams(); }  // of live events

  // Keeps requests out of the worlds while an expression works on one of them, and then tells what has changed.
  class Access {
   public:
    World* operator->() { return &_world; }
    ~Access() { _world.Advance(_backend.Now()); }

   private:
    friend Backend;
    Access(Backend& backend, const Text& account)
        : _backend(backend),
          _lock(backend._mutex),
          _world(account ? backend._accounts.Of(*account) : backend._accounts.Playing()) {
      _world.Advance(backend.Now());
    }
    Backend& _backend;
    const std::unique_lock<std::mutex> _lock;
    World& _world;
  };
  Access Of(const std::string& account) { return {*this, account}; }
  Access operator->() { return {*this, {}}; }  // whose client has called last
  void InAccounts(const std::function<void(Accounts&)>& act);

 private:
  struct Route {
    std::string request;
    bool signedIn;
    bool isEntry = false;  // strangers may try to guess what it needs
    std::function<std::string(Accounts&, World*, CallArguments&)> answer;
  };
  static std::vector<Route> Routes();
  // The worlds' clock goes on with the time that passes, whatever the computer's shows. Never that of an engine:
  // requests come on another thread.
  Instant Now() const { return _booted + Uptime() + _ahead; }
  static eng::Ticks Uptime();
  SavedGame ToSave() const;
  void Beside(const std::function<void()>& work);
  HttpAnswer Answer(const HttpCall& call);
  Optional<HttpAnswer> AnswerBesideOperations(const HttpCall& call);
  HttpAnswer AnswerFromWorld(const HttpCall& call);
  HttpAnswer AnswerWithCode(const HttpCall& call);

  const std::vector<Route> _routes = Routes();
  const eng::Resources _resources;
  std::mutex _mutex;
  std::vector<std::pair<std::string, HttpAnswer>> _faults;  // the latest first
  double _delay = 0;
  std::chrono::seconds _ahead{0};
  SaveFile _file;
  std::string _trouble;
  eng::Ticks _saved{};  // when, by Uptime()
  bool _isFresh = false;
  Instant _booted{};  // when Uptime() was 0
  Attempts _attempts;
  Accounts _accounts;
  HttpServer _server;  // last, since it calls the others
};
}  // namespace Quarnel::Api::StandIn
