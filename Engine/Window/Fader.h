// The volume of one sound. A change takes a moment, sample by sample: a sudden one is heard as a click.
#pragma once
#include <atomic>
#include <cstddef>

namespace eng {
class Fader {
 public:
  static constexpr float kSeconds = 0.15f;  // from silence to full volume

  void begin(float volume) { now_ = wanted_ = volume; }  // before the sound plays
  void fadeTo(float volume) { wanted_ = volume; }        // also while another thread applies it
  void apply(float* samples, std::size_t pairs);         // left and right in turn, 48000 pairs a second

 private:
  std::atomic<float> wanted_ = 0;
  float now_ = 0;
};
}  // namespace eng
