/*
 * Plays music and interface sounds through two separate sources, so that each has its own volume
 * and mute from GlobalSettings. The click is prepared at creation and then played on every click
 * that eng::Interaction reports.
 */
#include "Menu.Runtime/Shared/SoundManager.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Interaction.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(SoundManager, eng::Component) {
  c.field("_music", &Self::_music).field("_sound", &Self::_sound);
  c.field("_menuMusic", &Self::_menuMusic).field("_matchMusic", &Self::_matchMusic).field("_click", &Self::_click);
}
void SoundManager::OnCreated() {
  eng::the<eng::Speakers>().prepare(_click);
  whileAlive().on(eng::the<eng::Interaction>().clicked, [this] { PlayClick(); });
}
void SoundManager::display() {
  const auto& settings = GlobalSettings::Instance();
  _music->setVolume(settings.MusicVolume());
  _music->setMute(settings.MusicMute());
  _sound->setVolume(settings.SoundVolume());
  _sound->setMute(settings.SoundMute());
}
eng::Task<> SoundManager::ChangeMusicAsync(eng::Clip clip) {
  // Asked again after the fade, since the state may have changed during the wait.
  const auto plays = [&] { return _music->isPlaying() && _music->clip == clip; };
  if (_music->isPlaying() && !plays())
    co_await eng::tween(_music, &eng::AudioSource::volume, &eng::AudioSource::setVolume, 0, 0.5)
        .inRealTime()
        .finished();
  // Stands before the check, so a piece that goes on also gets its full volume back, whatever a
  // fade has left.
  _music->setVolume(GlobalSettings::Instance().MusicVolume());
  if (plays())
    co_return;
  _music->clip = clip;
  _music->loop = true;
  _music->play();
}
}  // namespace Quarnel::Menu
