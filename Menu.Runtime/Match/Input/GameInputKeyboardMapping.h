// Which keys drive the tank: for each action a primary and a secondary one. The match follows the one that belongs to
// the engine, `eng::the<GameInputKeyboardMapping>()`; a screen changes a copy of its own first.
#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>
#include "Engine/Window/Key.h"
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::Menu {
class GameInputKeyboardMapping {
 public:
  static constexpr std::string_view PlayerPrefsKey = "config.input.keyboard";
  GameInputKeyboardMapping();  // as it is stored, or the defaults

  std::optional<eng::Key> TryGetActionKey(GameServer::GameAction action, bool primary) const;
  void SetActionKey(GameServer::GameAction action, bool primary, eng::Key key);  // Key::None: the action has none
  void SetDefaults();

  // Replaces all keys. Entries that can't be read are skipped; a text without "actions" changes nothing.
  void LoadFromJson(const std::string& json);
  std::string SafeToJson() const;
  void Load();
  void Save() const;

 private:
  using Keys = std::vector<std::pair<GameServer::GameAction, eng::Key>>;  // in the order in which they were set
  Keys& Of(bool primary) { return primary ? _keyMappingPrimary : _keyMappingSecondary; }
  Keys _keyMappingPrimary, _keyMappingSecondary;
};
}  // namespace Quarnel::Menu
