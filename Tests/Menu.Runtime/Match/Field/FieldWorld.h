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
  Player& watch(const std::string& id) {  // a player who sees the match
    static const auto themed = std::make_shared<eng::Library>(
        library(eng::Library::Client)->folder(), eng::Library::Client, std::vector<std::string>{"ui/theme.xml"});
    Player& player = join(id, themed);
    player.in([&] {
      player.engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
      player.engine.make("match/BattleView.xml");
    });
    return player;
  }
  static std::shared_ptr<eng::Bitmap> picture(Player& player, int width = 1920, int height = 1080) {
    return player.in([&] {
      auto& screen = eng::the<eng::Screen>();
      screen.resize(width, height);
      player.engine.step(0);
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
