#pragma once
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"

namespace Quarnel::Menu {
inline void ShowHelpDialog(std::string title, std::string text) {  // explains something; nobody waits for it
  Ask({std::move(title), std::move(text), {LocalizationManager::Translate("button_confirm_title")}}).forget();
}
}  // namespace Quarnel::Menu
