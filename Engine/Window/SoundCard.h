// The sound card, with 32 channels and one piece of music. Without a card all plays on unheard.
#pragma once
#include <SDL_mixer.h>
#include <array>
#include <map>
#include <memory>
#include "Engine/Tasks/Task.h"
#include "Engine/Window/Fader.h"
#include "Engine/Window/Limiter.h"
#include "Engine/Window/Speakers.h"

namespace eng {
class SoundCard {
 public:
  SoundCard();
  SoundCard(const SoundCard&) = delete;
  ~SoundCard();

  static constexpr int kChannels = 32, kMusic = kChannels;
  std::array<int, kChannels + 1> uses{};  // counts what each channel, and the music, has begun or broken off
  std::array<Fader, kChannels> faders;

 private:
  Limiter limiter_;
};

// One engine's share of the card.
class CardSpeakers final : public Speakers {
 public:
  explicit CardSpeakers(std::shared_ptr<SoundCard> card) : card_(std::move(card)) {}
  ~CardSpeakers() override;
  Voice play(const Clip& clip, float volume, Kind kind) override;
  void setVolume(Voice voice, float volume) override;
  void stop(Voice voice) override;
  bool isPlaying(Voice voice) const override;
  void prepare(const Clip& clip) override { read(clip); }

 private:
  using Chunk = std::shared_ptr<Mix_Chunk>;
  struct Sound {
    Task<Chunk> reading;  // beside the frame loop
    Chunk chunk;          // none for what can't be read, which is reported once
  };
  Sound& read(const Clip& clip);
  Mix_Chunk* chunk(const Clip& clip);
  Mix_Music* tune(const Clip& clip);
  int channelOf(Voice voice) const;  // -1 when the voice has ended
  std::shared_ptr<SoundCard> card_;
  std::map<std::string, Sound> sounds_;
  std::map<std::string, Mix_Music*> tunes_;  // are read while they play
};
}  // namespace eng
