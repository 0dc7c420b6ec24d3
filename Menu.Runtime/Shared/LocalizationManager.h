// Texts in the player's language, by their terms. They stand in Resources/Texts, one file for each language. A term
// without a translation is shown as it is, so any text can be one: those of templates, toasts and questions are looked
// up by themselves.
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

  // A term with places for values, such as Format("{} tanks", count). Where one value reads differently, the whole text
  // has a translation of its own: "1 tanks".
  template <class... Values>
  static std::string Format(const std::string& term, const Values&... values) {
    const std::string filled = fmt::format(fmt::runtime(term), values...),
                      whole = filled == term ? "" : Translate(filled, "");  // a term may be a mere name
    return whole.empty() ? fmt::format(fmt::runtime(Translate(term)), values...) : whole;
  }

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
