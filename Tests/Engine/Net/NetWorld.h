// A server and some clients in one process, each an engine of its own.
#pragma once
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetServer.h"
#include "Engine/Transport/MemoryTransport.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

struct NetWorld : TemplateFolder {
  struct Player {
    explicit Player(std::shared_ptr<eng::Library> library) : engine(std::move(library)) {
      eng::Context::Scope scope(engine);
      engine.log.target = [this](eng::LogLevel, const std::string& line) { log += line + "\n"; };
      client().connected.follow(subscriptions, [this] { client().setReady(); });
    }
    eng::NetClient& client() { return engine.service<eng::NetClient>(); }
    void connect(const eng::MemoryTransport& memory) {
      eng::Context::Scope scope(engine);
      client().connect(memory.client(), {"memory", "server"});
    }
    template <class T>
    T* first() {
      return engine.first<T>();
    }
    std::string log;
    eng::Engine engine;
    eng::Subscriptions subscriptions;
  };

  eng::MemoryTransport memory;
  std::shared_ptr<eng::Library> clientLibrary;
  std::unique_ptr<eng::Engine> engine;  // the server's
  std::vector<std::unique_ptr<Player>> players;
  std::string log;

  // After the templates are written.
  void start(const std::vector<std::string>& templates, bool asHost = false) {
    clientLibrary = library();
    clientLibrary->announce(templates);
    const auto serverLibrary = asHost ? clientLibrary : library(eng::Library::Server);
    serverLibrary->announce(templates);
    engine = std::make_unique<eng::Engine>(serverLibrary);
    engine->log.target = [this](eng::LogLevel, const std::string& line) { log += line + "\n"; };
    eng::Context::Scope scope(*engine);
    server().start(memory.server());
    if (asHost)
      engine->service<eng::NetClient>().connectToHost();
  }
  ~NetWorld() { players.clear(); }
  eng::NetServer& server() { return engine->service<eng::NetServer>(); }
  Player& join() {
    players.push_back(std::make_unique<Player>(clientLibrary));
    players.back()->connect(memory);
    return *players.back();
  }
  void run(double seconds) {
    for (double t = 0; t < seconds; t += 1 / 60.0) {
      engine->step(1 / 60.0);
      for (auto& p : players)
        p->engine.step(1 / 60.0);
    }
  }
};
