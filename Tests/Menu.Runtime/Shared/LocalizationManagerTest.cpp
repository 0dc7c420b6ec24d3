#include <gtest/gtest.h>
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
}  // namespace Quarnel::Menu
