// Texts in the player's language, by their terms. They stand in Resources/Texts, one file for each language, and
// widgets with a `term` find them by themselves. A term without a translation is shown as it is.
#pragma once
#include <string>
#include "Api/Records/Enumerations.h"
#include "GameServer.Records/MatchEnums.h"
#include "Menu.Runtime/Shared/ErrorCode.h"

namespace Quarnel::Menu {
struct LocalizationManager {
  static void SetLanguage(const std::string& language);  // "en"; before it nothing is translated

  static std::string Translate(const std::string& term) { return Translate(term, term); }
  static std::string Translate(const std::string& term, const std::string& defaultValue);

  static std::string Translate(const ErrorCode& code) { return TranslateErrorCode(std::string(code.Term)); }
  static std::string TranslateErrorCode(const std::string& code) { return Translate("error_code/" + code, code); }

  static std::string Translate(Api::LogoutCause cause) { return TranslateLogoutCause(Api::WireText(cause)); }
  static std::string TranslateLogoutCause(const std::string& cause) {
    return Translate("Authorization/logout_cause_" + cause, cause);
  }

  static std::string TranslateGameAction(GameServer::GameAction action);
  static std::string TranslateGameAction(const std::string& action) {  // "move_left"
    return Translate("game_actions/" + action, action);
  }
};
}  // namespace Quarnel::Menu
