/*
 * Starts sounds on the Speakers and keeps their voices, so that volume, mute and silence reach
 * those already playing. The own clip has one voice, which play replaces; the others are listed in
 * once_.
 */
#include "Engine/Window/AudioSource.h"
#include <algorithm>
#include "Engine/Base/Context.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(AudioSource, Component) {
  c.field("clip", &Self::clip).field("loop", &Self::loop).field("music", &Self::music);
  c.field("volume", &Self::volume_).field("mute", &Self::mute_);
}
CLASS(AudioListener, Component) {}

void AudioSource::play() {
  stop();
  if (clip && active())
    own_ = the<Speakers>().play(clip, heard(1), music ? Speakers::Music : loop ? Speakers::Loop : Speakers::Once);
}
void AudioSource::stop() { the<Speakers>().stop(std::exchange(own_, 0)); }
bool AudioSource::isPlaying() const { return the<Speakers>().isPlaying(own_); }

void AudioSource::playOnce(const Clip& clip, float volumeScale) {
  auto& speakers = the<Speakers>();
  // Finished voices are dropped here, else the list would grow with each sound.
  std::erase_if(once_, [&](const Playing& p) { return !speakers.isPlaying(p.voice); });
  if (clip && active())
    once_.push_back({speakers.play(clip, heard(volumeScale), Speakers::Once), volumeScale});
}
void AudioSource::becameInactive() {
  stop();
  for (const Playing& p : std::exchange(once_, {}))
    the<Speakers>().stop(p.voice);
}

void AudioSource::setVolume(float volume) {
  volume_ = std::clamp(volume, 0.f, 1.f);
  changed();
}
void AudioSource::setMute(bool mute) {
  mute_ = mute;
  changed();
}
void AudioSource::changed() const {
  auto& speakers = the<Speakers>();
  speakers.setVolume(own_, heard(1));
  // Each sound keeps its scale: volume 0.5 and scale 0.5 give 0.25.
  for (const Playing& p : once_)
    speakers.setVolume(p.voice, heard(p.scale));
}
}  // namespace eng
