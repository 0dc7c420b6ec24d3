/*
 * Loads the texts of one language from JSON, flattens them into a map and installs a lookup over
 * it in the shared eng::Terms. Translate asks that same lookup, so this struct keeps no state of
 * its own.
 */
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include <map>
#include "Common/ListExtensions.h"
#include "Engine/Application/Resources.h"
#include "Engine/Draw/Terms.h"

namespace Quarnel::Menu {
using Texts = std::map<std::string, std::string, std::less<>>;

// Nested groups become a path: {"game_actions": {"fire": "Fire"}} is stored under
// "game_actions/fire".
static void Collect(eng::JsonView group, const std::string& family, Texts& texts) {
  for (const auto& [name, text] : group.members())
    if (text.value().is<eng::JsonObject>())
      Collect(text, family + std::string(name) + "/", texts);
    else
      texts[family + std::string(name)] = text.as<std::string>();
}

void LocalizationManager::SetLanguage(const std::string& language) {
  const std::string name = "Texts/" + language;
  const auto text = eng::the<eng::Resources>().text(name);
  if (!text)
    throw std::runtime_error("There is no " + name);
  // The map is complete before eng::Terms is touched, so a file that fails to parse leaves the
  // former language in place.
  Texts texts;
  try {
    const eng::JsonValue document = eng::JsonValue::parse(*text);
    Collect(eng::JsonView(document), "", texts);
  } catch (const eng::JsonError& error) {
    throw eng::JsonError(name + ": " + error.what());
  }
  auto& terms = eng::the<eng::Terms>();
  terms.find = [texts = std::move(texts)](const std::string& term) { return Common::GetValueOrDefault(texts, term); };
  // Must follow the new find, or those who look up again in answer would get the old texts.
  terms.changed();
}

std::string LocalizationManager::Translate(const std::string& term, const std::string& defaultValue) {
  const auto& terms = eng::the<eng::Terms>();
  // Before the first SetLanguage find is empty, and calling it would throw.
  const std::string found = terms.find ? terms.find(term) : std::string();
  return found.empty() ? defaultValue : found;
}
std::string LocalizationManager::TranslateGameAction(GameServer::GameAction action) {
  // In the order of GameServer::GameAction, whose value is the index.
  constexpr const char* words[] = {"fire",      "move_left",  "move_right", "move_up",
                                   "move_down", "use_slot_1", "use_slot_2"};
  return TranslateGameAction(words[static_cast<std::size_t>(action)]);
}
}  // namespace Quarnel::Menu
