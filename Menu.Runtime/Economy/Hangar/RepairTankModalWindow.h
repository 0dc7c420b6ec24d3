#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Reactive/Shared.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
// Offers to repair the tank, with the price. Ends when the window has closed, at once without a tank.
eng::Task<> ShowRepairDialogAsync(eng::Shared<Api::TankDto> tank);

class RepairTankModalWindow : public ModalWindow {
  DESCRIBED(RepairTankModalWindow)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank) { _tankId = tank->UniqueId; }

 protected:
  void display() override;

 private:
  void Repair();
  Api::Text _tankId;
  eng::Part<BuyButton> _repairButton{this, "repair"};
};
}  // namespace Quarnel::Menu
