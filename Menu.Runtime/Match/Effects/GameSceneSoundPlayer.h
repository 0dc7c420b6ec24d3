// Plays the sounds of a match. Effects go through the SoundManager; the engine of the own tank is a loop of its own.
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
  void StopPlayTankEngine() { _tankSoundSource->stop(); }

 protected:
  void OnCreated() override;
  void display() override;

 private:
  eng::Task<> PrepareSounds() const;  // so that none is read in the middle of a fight
  void PlaySound(SoundData SoundsRepository::* sound) const;
  void PlayTankEngine(SoundData SoundsRepository::* sound);  // one that runs already goes on
  const SoundsRepository* soundsRepository = nullptr;        // without it all is silent; set by the template
  eng::Ref<eng::AudioSource> _tankSoundSource;
  eng::Property<float> _tankClipVolume;
};
}  // namespace Quarnel::Menu
