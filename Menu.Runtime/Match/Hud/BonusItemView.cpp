#include "Menu.Runtime/Match/Hud/BonusItemView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Hud/BonusButton.h"

namespace Quarnel::Menu {
CLASS(BonusItemView, eng::Component) {}
void BonusItemView::display() {
  const auto bonus = _bonus();
  if (!bonus)
    return;
  imageBonus->picture = bonus->spriteInUi;
  timerTextLabel->object().setActive(bonus->onActivated());
  timerTextLabel->text = BonusSecondsText(bonus->onDuration(), bonus->onCurrentActivatedTime());
}
}  // namespace Quarnel::Menu
