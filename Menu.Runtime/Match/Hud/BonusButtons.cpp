#include "Menu.Runtime/Match/Hud/BonusButtons.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"

namespace Quarnel::Menu {
CLASS(BonusButtons, eng::Component) {}
void BonusButtons::created() {
  for (BonusButton* button : {firstBonus.get(), secondBonus.get()})
    whileAlive().on(button->onClick, [this](int slot) { onUseSlot(slot); });
}
void BonusButtons::display() {
  const auto tank = battleDataModel().LocalPlayer();
  const auto inSlot = [&](int slot) -> eng::Ref<NetworkTankBonus> {
    if (tank)
      for (const auto& [id, bonus] : tank->TankBonuses().BonusDict)
        if (bonus && bonus->MustHaveSlotIndex() && bonus->SlotIndex() == slot)
          return bonus;
    return {};
  };
  firstBonus->Bind(inSlot(0));
  secondBonus->Bind(inSlot(1));
}
}  // namespace Quarnel::Menu
