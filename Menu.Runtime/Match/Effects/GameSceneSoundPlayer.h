// Plays the sounds of a match. Effects go through the SoundManager. The engine of the own tank has two loops, which
// both play all the time: only their volumes change, so that it never begins anew.
#pragma once
#include "Common/Singleton.h"
#include "Engine/Window/AudioSource.h"
#include "Menu.Runtime/Match/Effects/SoundsRepository.h"

namespace Quarnel::Menu {
class GameSceneSoundPlayer : public Common::Singleton<GameSceneSoundPlayer> {
  DESCRIBED(GameSceneSoundPlayer)
 public:
  void PlayHitBullet() const { PlaySound(&SoundsRepository::hitBullet); }
  void PlayExplosionTank() const { PlaySound(&SoundsRepository::explosionTank); }
  void PlayTakeBonus() const { PlaySound(&SoundsRepository::takeBonus); }
  void PlayShot() const { PlaySound(&SoundsRepository::shot); }
  void PlayTimerTick() const { PlaySound(&SoundsRepository::timerTick); }
  void PlayBombTick() const { PlaySound(&SoundsRepository::bombTick); }
  void PlayWinGame() const { PlaySound(&SoundsRepository::winGame); }
  void PlayLoseGame() const { PlaySound(&SoundsRepository::loseGame); }
  void PlayOneShot(const std::string& clipName) const;  // "flag_captured"

  void PlayTankIdle() { PlayTankEngine(&SoundsRepository::idleTank); }
  void PlayTankMoving() { PlayTankEngine(&SoundsRepository::moveTank); }
  void StopPlayTankEngine();

 protected:
  void OnCreated() override;
  void display() override;

 private:
  using Sound = SoundData SoundsRepository::*;
  struct TankLoop {
    Sound sound;
    eng::Ref<eng::AudioSource> source{};
  };
  eng::Task<> PrepareSounds() const;  // so that none is read in the middle of a fight
  void PlaySound(Sound sound) const;
  void PlayTankEngine(Sound sound);
  const SoundsRepository* soundsRepository = nullptr;  // without it all is silent; set by the template
  TankLoop _tankLoops[2]{{&SoundsRepository::idleTank}, {&SoundsRepository::moveTank}};
  eng::Property<Sound> _heardLoop = nullptr;
};
}  // namespace Quarnel::Menu
