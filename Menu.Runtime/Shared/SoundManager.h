// Music and the short sounds of the interface; the match plays its effects here as well. The player's settings set the
// volumes. Buttons click by themselves: nobody calls PlayClick for them.
#pragma once
#include "Common/Singleton.h"
#include "Engine/Window/AudioSource.h"

namespace Quarnel::Menu {
class SoundManager : public Common::ResourceSingleton<SoundManager> {
  DESCRIBED(SoundManager)
 public:
  void PlayClick() { PlayOneShot(_click); }
  void PlayOneShot(const eng::Clip& clip, float volumeScale = 1) { _sound->playOnce(clip, volumeScale); }
  void PlayMenuMusic() { _changing = ChangeMusicAsync(_menuMusic); }
  void PlayMatchMusic() { _changing = ChangeMusicAsync(_matchMusic); }

 protected:
  void OnCreated() override;
  void display() override;

 private:
  // The piece before fades away first. One that plays already goes on: the way to the menu asks for its music, and then
  // the menu itself.
  eng::Task<> ChangeMusicAsync(eng::Clip clip);
  eng::Latest _changing;
  // Set by the template:
  eng::Ref<eng::AudioSource> _music, _sound;
  eng::Clip _menuMusic, _matchMusic, _click;
};
}  // namespace Quarnel::Menu
