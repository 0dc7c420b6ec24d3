#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/SoundManager.h"

namespace Quarnel::Menu {
CLASS(GameSceneSoundPlayer, eng::Component) {
  c.field("soundsRepository", &Self::soundsRepository).field("dontDestroyOnLoad", &Self::dontDestroyOnLoad);
}
void GameSceneSoundPlayer::OnCreated() {
  if (!soundsRepository)
    return;
  for (TankLoop& loop : _tankLoops) {
    loop.source = &object().add<eng::AudioSource>();
    loop.source->clip = (soundsRepository->*loop.sound).clip;
    loop.source->loop = true;
  }
  run(PrepareSounds());
}
eng::Task<> GameSceneSoundPlayer::PrepareSounds() const {
  using All = SoundsRepository;
  for (SoundData All::* sound : {&All::shot, &All::hitBullet, &All::explosionTank, &All::idleTank, &All::moveTank,
                                 &All::takeBonus, &All::timerTick, &All::bombTick, &All::winGame, &All::loseGame}) {
    eng::the<eng::Speakers>().prepare((soundsRepository->*sound).clip);
    co_await eng::nextFrame();
  }
}
void GameSceneSoundPlayer::display() {
  const auto& settings = GlobalSettings::Instance();
  for (const TankLoop& loop : _tankLoops)
    if (loop.source) {
      const float volume = loop.sound == _heardLoop() ? (soundsRepository->*loop.sound).volume : 0;
      loop.source->setVolume(volume * settings.SoundVolume());
      loop.source->setMute(settings.SoundMute());
    }
}

void GameSceneSoundPlayer::PlaySound(Sound sound) const {
  if (!soundsRepository)
    return;
  const SoundData& data = soundsRepository->*sound;
  SoundManager::Instance().PlayOneShot(data.clip, data.volume);
}
void GameSceneSoundPlayer::PlayOneShot(const std::string& clipName) const {
  if (soundsRepository)
    SoundManager::Instance().PlayOneShot(soundsRepository->GetClip(clipName));
}
void GameSceneSoundPlayer::PlayTankEngine(Sound sound) {
  _heardLoop = sound;
  for (const TankLoop& loop : _tankLoops)
    if (loop.source && !loop.source->isPlaying())
      loop.source->play();
}
void GameSceneSoundPlayer::StopPlayTankEngine() {
  _heardLoop = nullptr;
  for (const TankLoop& loop : _tankLoops)
    if (loop.source)
      loop.source->stop();
}
}  // namespace Quarnel::Menu
