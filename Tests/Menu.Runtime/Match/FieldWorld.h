// A match that is seen: the battle view of a client, without a window, on a drawn map or on one of the game's.
#pragma once
#include <cstdlib>
#include <fstream>
#include "Engine/Draw/Screen.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Menu.Runtime/Shared/TextureLoader.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::Menu {
struct FieldWorld : GameServer::MatchWorld {
  void playOn(const std::string& map) {
    request.MapName = map;
    maps = [] { return std::make_unique<GameServer::MapInstanceServiceObject>(); };
  }
  static std::shared_ptr<eng::Library> themed() {
    static const auto shared = std::make_shared<eng::Library>(
        library(eng::Library::Client)->folder(), eng::Library::Client, std::vector<std::string>{"ui/theme.xml"});
    return shared;
  }
  static void show(Process& process, const char* views = "match/BattleView.xml") {
    process.in([&] {
      process.engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
      process.engine.make(views);
    });
  }
  Player& watch(const std::string& id) {  // a player who sees the match
    Player& player = join(id, themed());
    show(player);
    return player;
  }
  void host(const std::string& id) {  // in place of `start`: the server has a player of its own, who sees the match
    server = std::make_unique<Process>(*this, themed());
    onServer = std::make_unique<eng::Context::Scope>(server->engine);
    show(*server);
    eng::the<Match::ClientConnectInfo>().PlayerId = id;
    server->first<GameServer::GameNetworkManager>().StartHost(memory.server());
    server->first<GameServer::RoomManagerServer>().CreateRoom(request).forget();
  }
  static std::shared_ptr<eng::Bitmap> picture(Process& process, int width = 1920, int height = 1080) {
    return process.in([&] {
      auto& screen = eng::the<eng::Screen>();
      screen.resize(width, height);
      process.engine.step(0);
      return screen.picture();
    });
  }
  // Into the folder that PICTURES names, if it does: to look at.
  static void save(Player& player, const std::string& name, int width = 1920, int height = 1080) {
    if (const char* folder = std::getenv("PICTURES"))
      std::ofstream(std::string(folder) + "/" + name + ".png") << eng::encodePicture(*picture(player, width, height));
  }
};
}  // namespace Quarnel::Menu
