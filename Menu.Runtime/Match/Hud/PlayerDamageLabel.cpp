#include "Menu.Runtime/Match/Hud/PlayerDamageLabel.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(PlayerDamageLabel, eng::Component) {}
std::string DamageText(int damage) { return fmt::format("{:.1f}", static_cast<float>(damage) / 1000); }
void PlayerDamageLabel::display() {
  const auto tank = battleDataModel().LocalPlayer();
  countDamageLabel->text = DamageText(tank ? tank->TankStatus().onDamageProduced() : 0);
}
}  // namespace Quarnel::Menu
