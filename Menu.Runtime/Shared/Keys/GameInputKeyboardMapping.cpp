/*
 * Keeps two maps from action to key, primary and secondary, and converts them to and from JSON in
 * the stored preferences. A new object takes the defaults first and then whatever is stored. All
 * writes of single keys go through SetActionKey, which keeps Key::None out of the maps. Changes of
 * several keys are grouped, because the maps pass through incomplete states on the way.
 */
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include <algorithm>
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/JsonWriter.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"

namespace Quarnel::Menu {
using eng::JsonValue;
using eng::Key;
using GameServer::GameAction;

// In the order of the enumeration: the code below uses a position in this list as the action's
// value and the reverse.
static std::vector<std::string_view> ActionNames() { return eng::split(names(GameAction()), ' '); }

static std::string TextIn(const JsonValue& entry, std::string_view member) {  // empty, if there is none
  const JsonValue* value = entry.find(member);
  // A member that isn't text counts as missing.
  const auto* text = value ? value->getIf<std::string>() : nullptr;
  return text ? *text : std::string();
}

GameInputKeyboardMapping::GameInputKeyboardMapping() {
  // Must come before Load, which leaves the keys alone when nothing is stored.
  SetDefaults();
  try {
    Load();
  } catch (const std::exception& error) {
    eng::logError("The stored keys can't be read: {}", error.what());
  }
}
void GameInputKeyboardMapping::SetDefaults() {
  using enum GameAction;
  constexpr std::tuple<GameAction, Key, Key> defaults[] = {
      {Fire, Key::Space, Key::None},  {MoveLeft, Key::A, Key::LeftArrow}, {MoveRight, Key::D, Key::RightArrow},
      {MoveUp, Key::W, Key::UpArrow}, {MoveDown, Key::S, Key::DownArrow}, {UseSlot1, Key::Q, Key::None},
      {UseSlot2, Key::E, Key::None}};
  eng::together([&] {
    Clear();
    for (const auto& [action, primary, secondary] : defaults) {
      SetActionKey(action, true, primary);
      SetActionKey(action, false, secondary);
    }
  });
}
void GameInputKeyboardMapping::Clear() {
  _keyMappingPrimary.clear();
  _keyMappingSecondary.clear();
}

std::optional<Key> GameInputKeyboardMapping::TryGetActionKey(GameAction action, bool primary) const {
  const Key* key = (primary ? _keyMappingPrimary : _keyMappingSecondary).find(action);
  return key ? std::optional(*key) : std::nullopt;
}
void GameInputKeyboardMapping::SetActionKey(GameAction action, bool primary, Key key) {
  Keys& keys = primary ? _keyMappingPrimary : _keyMappingSecondary;
  // Removing instead of storing None lets TryGetActionKey answer with nothing for an action
  // without a key.
  key == Key::None ? keys.remove(action) : keys.put(action, key);
}
void GameInputKeyboardMapping::BindKey(GameAction action, bool primary, Key key) {
  eng::together([&] {
    // Both maps are searched, so the key also leaves the other slot of the same action. This must
    // precede SetActionKey, or the new binding would be removed as well. Binding Space to MoveUp,
    // for example, leaves Fire without its default key.
    for (Keys* keys : {&_keyMappingPrimary, &_keyMappingSecondary})
      keys->removeUnless([&](GameAction other) { return *keys->find(other) != key; });
    SetActionKey(action, primary, key);
  });
}

// ---- {"actions":[{"action":"Fire","secondary":false,"key":"Space"}, ...]}
void GameInputKeyboardMapping::LoadFromJson(const std::string& json) {
  // Parsed before anything is cleared, so a text that makes this throw leaves the present keys as
  // they were.
  const JsonValue document = JsonValue::parse(json);
  const JsonValue* member = document.find("actions");
  const auto* actions = member ? member->getIf<eng::JsonArray>() : nullptr;
  if (!actions)
    return;
  const auto actionNames = ActionNames();
  eng::together([&] {
    Clear();
    for (const JsonValue& entry : *actions) {
      const std::string name = eng::lowered(TextIn(entry, "action"));
      // Letter case doesn't matter for action names: "fire" finds Fire.
      const auto action =
          std::ranges::find(actionNames, name, [](std::string_view known) { return eng::lowered(known); });
      const auto key = KeyCodeDictionary::Find(TextIn(entry, "key"));
      const JsonValue* secondary = entry.find("secondary");
      // An entry is primary unless "secondary" is exactly true, so one without that member is
      // primary too. Of two entries for the same action and slot, the later wins.
      if (action != actionNames.end() && key)
        SetActionKey(static_cast<GameAction>(action - actionNames.begin()), !secondary || *secondary != JsonValue(true),
                     *key);
    }
  });
}
// Actions without a key are not written. As loading clears both maps first, such an action stays
// without a key and doesn't return to its default.
std::string GameInputKeyboardMapping::SafeToJson() const {
  std::string json;
  eng::JsonWriter writer(json);
  const auto write = [&](const Keys& keys, bool secondary) {
    for (const auto& [action, key] : keys) {
      writer.beginObject();
      writer.name("action").text(ActionNames()[static_cast<std::size_t>(action)]);
      writer.name("secondary").value(secondary);
      writer.name("key").text(KeyCodeDictionary::Name(key));
      writer.endObject();
    }
  };
  writer.beginObject();
  writer.name("actions").beginArray();
  write(_keyMappingPrimary, false);
  write(_keyMappingSecondary, true);
  writer.endArray();
  writer.endObject();
  return json;
}
void GameInputKeyboardMapping::Load() {
  if (const std::string stored = Common::PlayerPrefsStorageImpl().GetString(PlayerPrefsKey, ""); !stored.empty())
    LoadFromJson(stored);
}
void GameInputKeyboardMapping::Save() const {
  Common::PlayerPrefsStorageImpl store;
  // Stores the whole mapping as one text under a single preference.
  store.SetString(PlayerPrefsKey, SafeToJson());
  store.Save();
}
}  // namespace Quarnel::Menu
