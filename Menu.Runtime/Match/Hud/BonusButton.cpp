#include "Menu.Runtime/Match/Hud/BonusButton.h"
#include <algorithm>
#include <cmath>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Group.h"

namespace Quarnel::Menu {
CLASS(BonusButton, eng::Component) { c.field("SlotIndex", &Self::SlotIndex); }
std::string BonusSecondsText(float duration, float elapsed) {
  return std::to_string(static_cast<int>(std::ceil(std::max(0.f, duration - elapsed))));
}

void BonusButton::created() {
  whileAlive().on(_button->click, [this] {
    if (_bonus())
      onClick(SlotIndex);
  });
}
void BonusButton::display() {
  const auto bonus = _bonus();
  const bool activated = bonus && bonus->onActivated();
  _button->look = !bonus ? _empty : activated ? _active : _ready;
  imageBonus->object().setActive(static_cast<bool>(bonus));
  _timerBackImage->setActive(activated);
  if (_key)
    eng::Group::of(*_key).alpha = bonus ? 1 : 0.3f;
  if (!bonus)
    return;
  imageBonus->picture = activated && !bonus->activeSprite.empty() ? bonus->activeSprite : bonus->spriteInUi;
  _timerText->text = BonusSecondsText(bonus->onDuration(), bonus->onCurrentActivatedTime());
}
}  // namespace Quarnel::Menu
