// The sounds of a match, each with its volume. Resources/match/HudSounds.xml sets them.
#pragma once
#include "Engine/Scene/ClassInfo.h"
#include "Engine/Window/Speakers.h"

namespace Quarnel::Menu {
struct SoundData {
  eng::Clip clip;
  float volume = 1;
};

class SoundsRepository {
  DESCRIBED(SoundsRepository)
 public:
  SoundData shot, winGame, loseGame, takeBonus, idleTank, moveTank, hitBullet, explosionTank, bombTick, timerTick;
  eng::Clip GetClip(const std::string& clipName) const { return {_resourceSoundDir + "/" + clipName}; }

 private:
  std::string _resourceSoundDir = "Sounds";
};
}  // namespace Quarnel::Menu

template <>
struct eng::TextOf<Quarnel::Menu::SoundData> {
  static bool read(const Reading& reading, std::string_view text, Quarnel::Menu::SoundData& value);
  static std::string expected(const Reading&) { return "the path of a sound, and its volume if that isn't 1"; }
};
