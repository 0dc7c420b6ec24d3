#include "Menu.Runtime/Shell/Windows/CopyToClipboardBase.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shared/Widgets/MultiClick.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
CLASS(CopyToClipboardBase, eng::Component) { c.beside<eng::Layout>(); }
CLASS(UserCopyNickname, CopyToClipboardBase) {}

void CopyToClipboardBase::created() {
  if (const auto* button = get<eng::Button>())
    on(button->click, [this] { Copy(); });
  else
    OnPresses(whileAlive(), eng::HitArea::of(object()), 2, 0.5, [this] { Copy(); });
}
void CopyToClipboardBase::Copy() const {
  const Api::Text text = Text();
  if (!text)
    return;
  Clipboard::Instance().CopyToClipboard(*text);
  PopupManager::Instance().Show(
      {.Message = fmt::format("Copy {} to clipboard", Description()), .Moving = false, .SingleLine = true});
}
Api::Text UserCopyNickname::Text() const {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  return user ? user->Nickname : Api::Text();
}
}  // namespace Quarnel::Menu
