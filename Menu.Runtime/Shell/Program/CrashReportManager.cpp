/*
 * Keeps the player's nickname and id in the crash data of the application services.
 */
#include "Menu.Runtime/Shell/Program/CrashReportManager.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(CrashReportManager, eng::Component) {}

void CrashReportManager::display() {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  auto& told = eng::the<eng::ApplicationServices>().crashData;
  // Both keys are written on each run, so without a user no earlier player's values remain.
  told["nickname"] = user ? user->Nickname.value_or("-") : "-";
  told["unique_id"] = user ? user->UniqueId.value_or("-") : "-";
}
}  // namespace Quarnel::Menu
