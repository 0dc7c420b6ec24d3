// Plays sounds: one clip of its own, which it may loop, and any number of others once. Its volume and its mute act on
// all of them, also while they play. It falls silent when it becomes inactive.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Window/Speakers.h"

namespace eng {
class AudioSource : public Component {
  DESCRIBED(AudioSource)
 public:
  Clip clip;
  bool loop = false;
  bool music = false;  // long pieces that loop; of all engines' music only the latest is heard

  void play();  // from the beginning
  void stop();  // the own clip
  bool isPlaying() const;
  void playOnce(const Clip& clip, float volumeScale = 1);  // beside everything else; none is no error

  float volume() const { return volume_; }
  void setVolume(float volume);  // from 0 to 1
  bool mute() const { return mute_; }
  void setMute(bool mute);

 private:
  struct Playing {
    Speakers::Voice voice;
    float scale;
  };
  void becameInactive() override;
  float heard(float scale) const { return mute_ ? 0 : volume_ * scale; }
  void changed() const;
  float volume_ = 1;
  bool mute_ = false;
  Speakers::Voice own_ = 0;
  std::vector<Playing> once_;
};

// Where a scene is heard. All sources are equally near to it.
class AudioListener : public Component {
  DESCRIBED(AudioListener)
};
}  // namespace eng
