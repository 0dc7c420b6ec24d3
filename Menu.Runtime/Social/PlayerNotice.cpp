/*
 * Builds a toast from a translated notice and a player's nickname in yellow.
 */
#include "Menu.Runtime/Social/PlayerNotice.h"
#include "Engine/Draw/Markup.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
void ShowPlayerNotice(const char* notice, const Api::Optional<Api::UserProfileDto>& player) {
  const std::string name = player ? player->Nickname.value_or("") : "";
  // A missing player also leaves the name empty, so this test guards player-> below. Without a
  // UniqueId, the nickname serves as About.
  if (!name.empty())
    PopupManager::Instance().Show({.Message = LocalizationManager::Format(notice, eng::coloured(name, "yellow")),
                                   .Moving = false,
                                   .About = player->UniqueId.value_or(name),
                                   .Markup = true});
}
}  // namespace Quarnel::Menu
