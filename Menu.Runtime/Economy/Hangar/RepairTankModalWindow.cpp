#include "Menu.Runtime/Economy/Hangar/RepairTankModalWindow.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/PaymentNotices.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(RepairTankModalWindow, ModalWindow) { c.operation<&Self::Repair>("Repair"); }

eng::Task<> ShowRepairDialogAsync(eng::Shared<Api::TankDto> tank) {
  auto& windows = ModalWindowManager::Instance();
  if (tank)
    co_await windows.Open<RepairTankModalWindow>(windows, "menu/economy/repair.xml", tank).WaitCloseAsync();
}
void RepairTankModalWindow::display() {  // the price as it is now
  const auto tank = Game::Get<Client::GarageSystem>()->GetTank(_tankId);
  _repairButton->interactable = tank && !Game::Get<Client::PaymentSystem>()->Paying();
  if (tank && tank->Durability >= 100)
    return CloseWhenNothingIsPaid(*this);
  _repairButton->SetPrice(tank ? tank->RepairCostGold : 0);
}
void RepairTankModalWindow::Repair() {
  run(Pay(*this, _repairButton, Game::Get<Client::PaymentSystem>()->RepairAsync(_tankId.value_or(""))));
}
}  // namespace Quarnel::Menu
