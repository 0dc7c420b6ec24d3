#include <gtest/gtest.h>
#include <filesystem>
#include "Engine/Application/Files.h"
#include "Engine/Data/Json.h"
#include "Engine/Draw/Terms.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Tests/Common/ResourceFolder.h"

namespace Quarnel::Menu {
struct LocalizationManagerTest : testing::Test, ResourceFolder {};

TEST_F(LocalizationManagerTest, ShowsTheUntranslatedTextWhereThereIsNoTranslation) {
  EXPECT_EQ(LocalizationManager::Translate("hangar_title"), "hangar_title");
  write("Texts/de.json", R"({"hangar_title": "Hangar", "empty": "", "error_code": {"match_in_game": "Im Gefecht"},
                             "Authorization": {"logout_cause_enter_from_another_device": "Anderes Gerät"}})");
  int changes = 0;
  eng::Subscriptions following;
  following.on(eng::the<eng::Terms>().changed, [&] { ++changes; });
  LocalizationManager::SetLanguage("de");
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(LocalizationManager::Translate("hangar_title"), "Hangar");
  EXPECT_EQ(LocalizationManager::Translate("empty"), "empty");
  EXPECT_EQ(LocalizationManager::Translate("hangar_help", ""), "");
  EXPECT_EQ(LocalizationManager::Translate(ErrorCode::matchInGame), "Im Gefecht");
  EXPECT_EQ(LocalizationManager::Translate(ErrorCode::tankNotFound), "tank_not_found");
  EXPECT_EQ(LocalizationManager::Translate(Api::LogoutCause::EnterFromAnotherDevice), "Anderes Gerät");
  EXPECT_EQ(LocalizationManager::Translate(Api::LogoutCause::Banned), "banned");
  EXPECT_EQ(LocalizationManager::TranslateGameAction(GameServer::GameAction::UseSlot1), "use_slot_1");
}
TEST_F(LocalizationManagerTest, ABadFileIsNamedAndChangesNothing) {
  write("Texts/de.json", R"({"title": "Titel"})");
  write("Texts/fr.json", R"({"error_code": {"match_in_game": 5}})");
  LocalizationManager::SetLanguage("de");
  try {
    LocalizationManager::SetLanguage("fr");
    ADD_FAILURE();
  } catch (const eng::JsonError& error) {
    EXPECT_STREQ(error.what(), "Texts/fr: error_code.match_in_game: expected a text, found a number");
  }
  EXPECT_THROW(LocalizationManager::SetLanguage("it"), std::runtime_error);
  EXPECT_EQ(LocalizationManager::Translate("title"), "Titel");
}
TEST_F(LocalizationManagerTest, TheGameHasTextsForAllThatItBuildsTermsFrom) {
  engine.provide(std::make_unique<eng::Resources>());
  LocalizationManager::SetLanguage("en");
  using enum GameServer::GameAction;
  for (const auto action : {Fire, MoveLeft, MoveRight, MoveUp, MoveDown, UseSlot1, UseSlot2})
    EXPECT_EQ(LocalizationManager::TranslateGameAction(action).find('_'), std::string::npos);
  for (const auto cause :
       {Api::LogoutCause::Unknown, Api::LogoutCause::EnterFromAnotherDevice, Api::LogoutCause::Banned})
    EXPECT_NE(LocalizationManager::Translate(cause), Api::WireText(cause));
  for (const ErrorCode* code :
       {&ErrorCode::userNotFound, &ErrorCode::noEnoughMoney, &ErrorCode::authCodeNotFoundOrExpired,
        &ErrorCode::matchAnotherSearchInProgress, &ErrorCode::matchInGame, &ErrorCode::matchTypeNotSupported,
        &ErrorCode::tankNotFound, &ErrorCode::notHaveBoosters, &ErrorCode::notHaveEnergy,
        &ErrorCode::nextPerkNotConsumed, &ErrorCode::nextPerkNotAvailable, &ErrorCode::notHaveEnergyRestoreAttempts,
        &ErrorCode::passwordNotMatch, &ErrorCode::notHaveDurability})
    EXPECT_NE(LocalizationManager::Translate(*code), code->Term);
}
TEST_F(LocalizationManagerTest, ValuesMayChangeTheText) {
  write("Texts/de.json",
        R"({"{} tanks": "{} Panzer", "{} of {} tanks": "{1} Panzer, davon {0}", "1 tanks": "ein Panzer",
                             "keys_help": "{} schießt"})");
  LocalizationManager::SetLanguage("de");
  EXPECT_EQ(LocalizationManager::Format("{} tanks", 3), "3 Panzer");
  EXPECT_EQ(LocalizationManager::Format("{} tanks", 1), "ein Panzer");
  EXPECT_EQ(LocalizationManager::Format("{} of {} tanks", 2, 5), "5 Panzer, davon 2");
  EXPECT_EQ(LocalizationManager::Format("{} stars", "{}"), "{} stars");
  EXPECT_EQ(LocalizationManager::Format("keys_help", "F"), "F schießt");
}
// A text whose words change in a template or in code is no longer found, and players would read it as it stands there.
TEST_F(LocalizationManagerTest, WhatIsPutRightStillStandsSomewhere) {
  namespace fs = std::filesystem;
  const fs::path root = "Sources";
  std::string sources;
  for (const char* folder : {"Menu.Runtime", "Resources/menu"})
    for (const auto& entry : fs::recursive_directory_iterator(root / folder))
      if (entry.is_regular_file())
        sources += eng::readFile(entry.path()).value();
  const auto stands = [&](const std::string& text) { return sources.find('"' + text + '"') != sources.npos; };
  const auto standsWithAValue = [&](const std::string& text) {  // "1 tanks" as "{} tanks"
    for (std::size_t from = 0, to; from < text.size(); from = to + 1) {
      to = std::min(text.find(' ', from), text.size());
      if (stands(std::string(text).replace(from, to - from, "{}")))
        return true;
    }
    return false;
  };
  const eng::JsonValue texts = eng::JsonValue::parse(eng::readFile(root / "Resources/Texts/en.json").value());
  for (const auto& [term, text] : eng::JsonView(texts).members()) {
    std::string asWritten(term);
    if (const auto line = asWritten.find('\n'); line != asWritten.npos)
      asWritten.replace(line, 1, "\\n");
    if (asWritten.find(' ') != asWritten.npos)
      EXPECT_TRUE(stands(asWritten) || standsWithAValue(asWritten)) << term;
  }
}
}  // namespace Quarnel::Menu
