// Which keys drive the tank: for each action a primary and a secondary one. The match follows the one that belongs to
// the engine, `eng::the<GameInputKeyboardMapping>()`; a screen changes a copy of its own first. What has read a key in
// `display()` shows the next one by itself.
#pragma once
#include <optional>
#include <string>
#include "Engine/Reactive/Reactive.h"
#include "Engine/Window/Key.h"
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::Menu {
class GameInputKeyboardMapping {
 public:
  static constexpr std::string_view PlayerPrefsKey = "config.input.keyboard";
  GameInputKeyboardMapping();  // as it is stored, or the defaults

  std::optional<eng::Key> TryGetActionKey(GameServer::GameAction action, bool primary) const;
  void SetActionKey(GameServer::GameAction action, bool primary, eng::Key key);  // Key::None: the action has none
  void BindKey(GameServer::GameAction action, bool primary, eng::Key key);       // and takes it away from all others
  void SetDefaults();

  // Replaces all keys. Entries that can't be read are skipped; a text without "actions" changes nothing.
  void LoadFromJson(const std::string& json);
  std::string SafeToJson() const;
  void Load();
  void Save() const;

 private:
  using Keys = eng::Dictionary<GameServer::GameAction, eng::Key>;
  void Clear();
  Keys _keyMappingPrimary, _keyMappingSecondary;
};
}  // namespace Quarnel::Menu
