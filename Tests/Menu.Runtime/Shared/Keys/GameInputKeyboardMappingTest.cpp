/*
 * Checks the table that joins each action, in a main and an additional slot, to a key. It is
 * written as JSON to the preferences and read back by the next mapping that is constructed; text
 * that can't be parsed leaves the defaults and a line in the log. SetActionKey changes one slot,
 * while BindKey also takes the key from the slot that had it.
 */
#include <gtest/gtest.h>
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Scene/Engine.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"

namespace Quarnel::Menu {
using eng::Key;
using GameServer::GameAction;

struct GameInputKeyboardMappingTest : testing::Test {
  eng::Engine engine;
  // Makes the engine the current one for whatever looks up services. It is declared after the
  // engine, so it ends first.
  eng::Context::Scope scope{engine};
  GameInputKeyboardMappingTest() {
    engine.log.target = [this](eng::LogLevel, const std::string& line) { log += line; };
  }
  std::string log;
  // The order matters, since the tests compare text: all main keys by action, then the additional
  // ones. "secondary" is the opposite of the bool that the mapping's methods take, where true
  // means the main slot.
  const std::string defaults =
      R"({"actions":[{"action":"Fire","secondary":false,"key":"Space"},{"action":"MoveLeft","secondary":false,"key":"A"},)"
      R"({"action":"MoveRight","secondary":false,"key":"D"},{"action":"MoveUp","secondary":false,"key":"W"},)"
      R"({"action":"MoveDown","secondary":false,"key":"S"},{"action":"UseSlot1","secondary":false,"key":"Q"},)"
      R"({"action":"UseSlot2","secondary":false,"key":"E"},{"action":"MoveLeft","secondary":true,"key":"LeftArrow"},)"
      R"({"action":"MoveRight","secondary":true,"key":"RightArrow"},{"action":"MoveUp","secondary":true,"key":"UpArrow"},)"
      R"({"action":"MoveDown","secondary":true,"key":"DownArrow"}]})";
};

TEST_F(GameInputKeyboardMappingTest, IsKeptInThePreferences) {
  GameInputKeyboardMapping mapping;
  EXPECT_EQ(mapping.SafeToJson(), defaults);
  // Setting None empties the slot, and this has to outlast saving: the new mapping must not fill
  // in the default UpArrow.
  mapping.SetActionKey(GameAction::MoveUp, true, Key::None);
  mapping.SetActionKey(GameAction::UseSlot1, false, Key::Keypad1);
  mapping.Save();
  const GameInputKeyboardMapping later;
  EXPECT_EQ(later.SafeToJson(), mapping.SafeToJson());
  EXPECT_FALSE(later.TryGetActionKey(GameAction::MoveUp, true));
  EXPECT_EQ(later.TryGetActionKey(GameAction::UseSlot1, false), Key::Keypad1);

  // The text breaks off inside the list. The constructor must still give a full set of defaults
  // and log the trouble.
  Common::PlayerPrefsStorageImpl().SetString(GameInputKeyboardMapping::PlayerPrefsKey, "{\"actions\":[");
  EXPECT_EQ(GameInputKeyboardMapping().SafeToJson(), defaults);
  EXPECT_NE(log, "");
}

TEST_F(GameInputKeyboardMappingTest, AKeyThatIsBoundAnewDrivesNothingElse) {
  GameInputKeyboardMapping mapping;
  eng::Subscriptions owner;
  std::vector<std::optional<Key>> shown;  // what a view of "up" has shown
  owner.on([&] { return mapping.TryGetActionKey(GameAction::MoveUp, true); }, [&](auto key) { shown.push_back(key); });
  // W was the main key of MoveUp, so that slot is emptied; the main key of Fire keeps Space,
  // because only the additional slot is bound.
  mapping.BindKey(GameAction::Fire, false, Key::W);
  EXPECT_EQ(mapping.TryGetActionKey(GameAction::Fire, true), Key::Space);
  EXPECT_EQ(mapping.TryGetActionKey(GameAction::Fire, false), Key::W);
  mapping.BindKey(GameAction::Fire, false, Key::None);
  EXPECT_FALSE(mapping.TryGetActionKey(GameAction::Fire, false));
  mapping.SetDefaults();
  EXPECT_EQ(mapping.SafeToJson(), defaults);
  // The follower got W at the start, nothing once Fire took the key, and W again with the
  // defaults. Binding None to Fire in between told it nothing.
  EXPECT_EQ(shown, (std::vector<std::optional<Key>>{Key::W, {}, Key::W}));
}

TEST_F(GameInputKeyboardMappingTest, SkipsWhatItCantRead) {
  // Action names are read in any case, key names only as written: "fire" works, "space" doesn't. A
  // key may also be a number, as "32" for Space, and a missing "secondary" means the main slot.
  // Entries that can't be read are skipped, and of two for the same slot the last one wins.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"action":"fire","secondary":false,"key":"Space"})", "Fire0Space"},
      {R"({"action":"Fire","key":"32"})", "Fire0Space"},
      {R"({"action":"Fire","key":"K"})", "Fire0K"},
      {R"({"action":"Fire","key":"ENG_KEY"})", "Fire0K"},
      {R"({"action":"Fire","secondary":false,"key":"space"})", ""},
      {R"({"action":"Jump","secondary":false,"key":"Space"})", ""},
      {R"({"action":"Fire","secondary":false,"key":null})", ""},
      {R"({"action":"Fire","secondary":false}, 7, null)", ""},
      {R"({"action":"MoveLeft","secondary":true,"key":"A"},{"action":"MoveLeft","secondary":true,"key":"B"})",
       "MoveLeft1B"},
      {"", ""}};
  for (const auto& [entries, expected] : cases) {
    // A new mapping begins with the defaults, so an empty result shows that a list that was read
    // replaces them all, even if nothing in it was usable.
    GameInputKeyboardMapping mapping;
    mapping.LoadFromJson("{\"actions\":[" + std::string(entries) + "]}");
    std::string keys;
    // The names stand in the order of the enum's numbers, as the loop casts its index to the
    // action. "MoveLeft1B" reads as the action, 1 for the additional slot, and the key.
    const char* names[] = {"Fire", "MoveLeft", "MoveRight", "MoveUp", "MoveDown", "UseSlot1", "UseSlot2"};
    for (const bool secondary : {false, true})
      for (int action = 0; action < 7; ++action)
        if (const auto key = mapping.TryGetActionKey(static_cast<GameAction>(action), !secondary))
          keys += names[action] + std::to_string(secondary) + std::string(eng::nameOf(*key));
    EXPECT_EQ(keys, expected) << entries;
  }
  GameInputKeyboardMapping mapping;
  // Without an "actions" list there is nothing to replace the defaults with, so they stay, unlike
  // with an empty list.
  mapping.LoadFromJson(R"({"others":[]})");
  EXPECT_EQ(mapping.SafeToJson(), defaults);
}
}  // namespace Quarnel::Menu
