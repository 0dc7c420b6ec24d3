/*
 * Keeps a list in place of playing; a voice is the position in it plus one, so 0 can mean none.
 */
#include "Engine/Window/Speakers.h"

namespace eng {
Speakers::Voice Speakers::play(const Clip& clip, float volume, Kind kind) {
  // From then on callers get voice 0, which the other methods ignore.
  if (played.size() >= 1000)  // nobody reads that far back
    return 0;
  played.push_back({clip, volume, kind, kind != Once});
  return static_cast<Voice>(played.size());
}
void Speakers::setVolume(Voice voice, float volume) {
  if (voice)
    played[static_cast<std::size_t>(voice - 1)].volume = volume;
}
void Speakers::stop(Voice voice) {
  if (voice)
    played[static_cast<std::size_t>(voice - 1)].playing = false;
}
bool Speakers::isPlaying(Voice voice) const { return voice && played[static_cast<std::size_t>(voice - 1)].playing; }
}  // namespace eng
