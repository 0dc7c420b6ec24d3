// The sounds of one engine. As it stands this is silent: loops play until they are stopped, anything else is over at
// once. Devices provides the one that is heard, where nothing clicks: loops begin softly, volumes change so, and a
// stopped sound fades away.
#pragma once
#include <string>
#include <vector>
#include "Engine/Scene/FieldText.h"

namespace eng {
struct Clip {  // a built-in sound, by its path: "Sounds/click"
  std::string path{};
  bool operator==(const Clip&) const = default;
  explicit operator bool() const { return !path.empty(); }
};

class Speakers {
 public:
  using Voice = int;                // something that plays; it stays valid when that has ended, and then means nothing
  enum Kind { Once, Loop, Music };  // of music, which loops, only one piece plays at a time: the latest

  Speakers() = default;
  Speakers(const Speakers&) = delete;
  virtual ~Speakers() = default;
  virtual Voice play(const Clip& clip, float volume, Kind kind);
  virtual void setVolume(Voice voice, float volume);  // from 0 to 1
  virtual void stop(Voice voice);
  virtual bool isPlaying(Voice voice) const;
  virtual void prepare(const Clip&) {}  // so that it starts without delay when it is played first

  struct Played {
    Clip clip;
    float volume;
    Kind kind;
    bool playing;
  };
  std::vector<Played> played;  // everything that this silent one was asked for; voices count from 1
};

template <>
struct TextOf<Clip> {
  static bool read(const Reading&, std::string_view text, Clip& value) {
    value.path = text;
    return true;
  }
  static std::string expected(const Reading&) { return "the path of a sound"; }
};
}  // namespace eng
