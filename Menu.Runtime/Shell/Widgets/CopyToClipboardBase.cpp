/*
 * Copies what a derived class gives as Text() and confirms it in a popup.
 */
#include "Menu.Runtime/Shell/Widgets/CopyToClipboardBase.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
CLASS(CopyToClipboardBase, eng::Component, "Quarnel.Menu.Scripts.Runtime.Common.CopyToClipboardBase") {}
CLASS(UserCopyNickname, CopyToClipboardBase, "Quarnel.Menu.Scripts.Runtime.Common.UserCopyNickname") {}

// A button beside it copies at one click; anything else needs two presses within half a second.
void CopyToClipboardBase::created() {
  constexpr double kBetweenTaps = 0.5;  // seconds
  if (auto* button = get<eng::Button>())
    on(button->click, [this] { Copy(); });
  else
    OnPresses(whileAlive(), eng::Layout::of(object()), 2, kBetweenTaps, [this] { Copy(); });
}
void CopyToClipboardBase::Copy() {
  // Without a text neither the clipboard nor the popup is touched.
  const auto text = Text();
  if (!text)
    return;
  Clipboard::Instance().CopyToClipboard(*text);
  PopupManager::Instance().Show({.Message = fmt::format("Copy {} to clipboard", Description()), .Moving = false});
}

// No user and no nickname both give no text, so nothing is copied.
std::optional<std::string> UserCopyNickname::Text() {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  return user ? user->Nickname : std::nullopt;
}
}  // namespace Quarnel::Menu
