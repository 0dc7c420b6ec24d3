#include "Menu.Runtime/Match/Effects/SoundsRepository.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(SoundsRepository) {
  c.field("shot", &Self::shot).field("winGame", &Self::winGame).field("loseGame", &Self::loseGame);
  c.field("takeBonus", &Self::takeBonus).field("idleTank", &Self::idleTank).field("moveTank", &Self::moveTank);
  c.field("hitBullet", &Self::hitBullet).field("explosionTank", &Self::explosionTank);
  c.field("bombTick", &Self::bombTick).field("timerTick", &Self::timerTick);
  c.field("_resourceSoundDir", &Self::_resourceSoundDir);
}
}  // namespace Quarnel::Menu

bool eng::TextOf<Quarnel::Menu::SoundData>::read(const Reading&, std::string_view text,
                                                 Quarnel::Menu::SoundData& value) {
  const auto words = split(text, ' ');
  value.clip.path = words[0];
  const auto volume = words.size() == 2 ? numberIn<float>(words[1]) : std::optional(1.f);
  value.volume = volume.value_or(1);
  return words.size() <= 2 && volume;
}
