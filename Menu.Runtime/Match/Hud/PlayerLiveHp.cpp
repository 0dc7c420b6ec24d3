#include "Menu.Runtime/Match/Hud/PlayerLiveHp.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(PlayerLiveHp, eng::Component) {}
static constexpr eng::Colour kGood{61, 214, 163, 255}, kDanger{255, 93, 71, 255}, kDead{157, 178, 188, 255};
static constexpr float kLow = 0.3f;

static float HeightOf(eng::Layout& line) { return line.anchorMax().y; }
static void SetHeightOf(eng::Layout& line, float share) {
  line.setAnchorMax({1, share});
  line.setOffsetMax({});
}

float PlayerLiveHp::Share(int currentArmor, int armor) {
  return armor ? std::clamp(static_cast<float>(currentArmor) / static_cast<float>(armor), 0.f, 1.f) : 0;
}
void PlayerLiveHp::display() {
  if (const auto tank = battleDataModel().LocalPlayer()) {
    const auto& characteristics = tank->TankStatus().tankCharacteristics();
    UpdateState(tank->TankStatus().onCurrentArmor(), characteristics ? characteristics->Armor : 0);
  }
}
void PlayerLiveHp::UpdateState(int currentArmor, int armor) {
  const float share = Share(currentArmor, armor);
  const eng::Colour colour = share <= 0 ? kDead : share < kLow ? kDanger : kGood;
  _value->text = std::to_string((std::max(currentArmor, 0) + 999) / 1000);  // 0 only without any
  _icon->colour = eng::Tint(colour);
  _fillLine->colour = eng::Tint(colour);
  SetHeightOf(_fillLine->layout(), share);

  constexpr double kStays = 0.5, kVanishes = 0.4;  // seconds
  _loss = eng::Sequence().wait(kStays).append(eng::tween(&_lossLine->layout(), HeightOf, SetHeightOf, share,
                                                         HeightOf(_lossLine->layout()) > share ? kVanishes : 0));
}
}  // namespace Quarnel::Menu
