#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/SoundManager.h"

namespace Quarnel::Menu {
CLASS(GameSceneSoundPlayer, eng::Component) {
  c.field("soundsRepository", &Self::soundsRepository).field("dontDestroyOnLoad", &Self::dontDestroyOnLoad);
}
void GameSceneSoundPlayer::OnCreated() {
  _tankSoundSource = &object().add<eng::AudioSource>();
  if (soundsRepository)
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
  if (!_tankSoundSource)  // a second player, which is about to go
    return;
  const auto& settings = GlobalSettings::Instance();
  _tankSoundSource->setVolume(_tankClipVolume() * settings.SoundVolume());
  _tankSoundSource->setMute(settings.SoundMute());
}

void GameSceneSoundPlayer::PlaySound(SoundData SoundsRepository::* sound) const {
  if (!soundsRepository)
    return;
  const SoundData& data = soundsRepository->*sound;
  SoundManager::Instance().PlayOneShot(data.clip, data.volume);
}
void GameSceneSoundPlayer::PlayOneShot(const std::string& clipName) const {
  if (soundsRepository)
    SoundManager::Instance().PlayOneShot(soundsRepository->GetClip(clipName));
}
void GameSceneSoundPlayer::PlayTankEngine(SoundData SoundsRepository::* sound) {
  if (!soundsRepository)
    return;
  const SoundData& data = soundsRepository->*sound;
  if (_tankSoundSource->clip == data.clip && _tankSoundSource->isPlaying())
    return;
  _tankClipVolume = data.volume;
  _tankSoundSource->clip = data.clip;
  _tankSoundSource->loop = true;
  _tankSoundSource->play();
}
}  // namespace Quarnel::Menu
