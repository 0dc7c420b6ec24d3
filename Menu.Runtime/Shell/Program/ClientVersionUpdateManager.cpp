/*
 * Asks for a version check when it becomes active, and follows the answer with a dialog that
 * appears while the client is outdated.
 */
#include "Menu.Runtime/Shell/Program/ClientVersionUpdateManager.h"
#include "Client/Game.h"
#include "Client/VersionSystem.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ClientVersionUpdateManager, eng::Component) {}

void ClientVersionUpdateManager::becameActive() {
  auto& version = *Client::Game::Get<Client::VersionSystem>();
  version.CheckVersion();
  on(version.Outdated, [this](bool outdated) {
    // Closed on every change, so two dialogs never stand together and none stays once the version
    // is fine.
    if (_dialog)
      _dialog->Close();
    if (!outdated)
      return;
    _dialog = &ConfirmationModalWindowView::Open(
        *this, {.Message = "New version available. Please upgrade.", .Answers = {"OK"}, .ComesByItself = true});
    _dialog->outlivesSignOut = true;
  });
}
}  // namespace Quarnel::Menu
