// A match that players see and steer as they do it: with keys, mouse and fingers.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Engine/Window/Input.h"
#include "Menu.Runtime/Match/Model/ClientBattleDataManager.h"
#include "Tests/Menu.Runtime/Match/FieldWorld.h"

namespace Quarnel::Menu {
struct HudWorld : FieldWorld {
  Player& playOnScreen(const std::string& id) {  // without the field
    Player& player = join(id, themed());
    player.hasScreen = true;
    player.in([&] { player.engine.scene().add<ClientBattleDataManager>(); });
    show(player, "match/Hud.xml");
    return player;
  }
  static void put(Player& player, eng::InputEvent event) {
    player.in([&] { eng::the<eng::Input>().put(std::move(event)); });
  }
  static void hold(Player& player, eng::Key key) { put(player, {.kind = eng::InputEvent::KeyDown, .key = key}); }
  static void release(Player& player, eng::Key key) { put(player, {.kind = eng::InputEvent::KeyUp, .key = key}); }
};
}  // namespace Quarnel::Menu
