/*
 * Plays clips through SDL_mixer: a channel's sound passes its fader, and the limiter then works on
 * the sum of all. Sounds are read beside the frame loop when first asked for and collected when
 * played, while music is opened at once on the calling thread. Playing returns a voice, which the
 * other calls translate back to a channel as long as nothing has begun or stopped there since.
 */
#include "Engine/Window/SoundCard.h"
#include <SDL.h>
#include "Engine/Application/Resources.h"
#include "Engine/Base/Context.h"
#include "Engine/Tasks/Workers.h"

namespace eng {
static bool open() {
  // The last 0 allows no other format, so Fader and Limiter can count on 48000 pairs a second,
  // each of two floats or 8 bytes.
  return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudioDevice(48000, AUDIO_F32SYS, 2, 1024, nullptr, 0) == 0;
}
SoundCard::SoundCard() {
  if (!open()) {
    logInfo("No sound: {}", SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    if (!open())
      throw std::runtime_error(std::string("The sound does not start: ") + SDL_GetError());
  }
  // Both libraries set themselves up with the first sound. Several threads read the first ones at once, and some
  // failed.
  SDL_AudioCVT any;
  SDL_BuildAudioCVT(&any, AUDIO_S16SYS, 1, 22050, AUDIO_F32SYS, 2, 48000);
  if (!(Mix_Init(MIX_INIT_OGG) & MIX_INIT_OGG))
    logWarning("No sound can be read: {}", Mix_GetError());
  Mix_AllocateChannels(kChannels);
  // The audio thread calls this with the mixed sum and uses limiter_, so the destructor has to
  // unhook it first.
  Mix_SetPostMix(
      [](void* limiter, Uint8* samples, int bytes) {
        static_cast<Limiter*>(limiter)->apply(reinterpret_cast<float*>(samples), static_cast<std::size_t>(bytes) / 8);
      },
      &limiter_);
}
SoundCard::~SoundCard() {
  Mix_SetPostMix(nullptr, nullptr);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

CardSpeakers::~CardSpeakers() {
  for (const auto& [path, tune] : tunes_)
    Mix_FreeMusic(tune);  // stops it
  sounds_.clear();        // the same
}
static std::optional<std::string> fileOf(const Clip& clip) {
  const auto file = the<Resources>().find(clip.path, ResourceKind::Sound);
  if (!file)
    logWarning("There is no sound '{}'", clip.path);
  return file ? std::optional(file->string()) : std::nullopt;
}
CardSpeakers::Sound& CardSpeakers::read(const Clip& clip) {
  // Only the first call for a path starts reading. A missing file leaves an empty entry, so it is
  // reported once and not looked for again.
  const auto [place, isNew] = sounds_.try_emplace(clip.path);
  if (auto file = isNew ? fileOf(clip) : std::nullopt)
    place->second.reading = beside([file = std::move(*file), path = clip.path] {
      SDL_RWops* from = SDL_RWFromFile(file.c_str(), "rb");
      const Chunk chunk(Mix_LoadWAV_RW(from, 0), [](Mix_Chunk* c) { Mix_FreeChunk(c); });
      if (from)
        SDL_RWclose(from);  // the library forgets it when it fails
      // Copied before the cleanup below drops the thread's error text.
      const std::string problem = Mix_GetError();
      SDL_TLSCleanup();  // it remembers the last problem of each thread
      return chunk ? chunk : throw std::runtime_error(fmt::format("The sound '{}' can't be read: {}", path, problem));
    });
  return place->second;
}
Mix_Chunk* CardSpeakers::chunk(const Clip& clip) {
  Sound& sound = read(clip);
  // Taken out before its outcome is asked for, so a failure is logged once and later calls return
  // the null chunk.
  if (const auto reading = std::exchange(sound.reading, {}); reading.state())
    try {
      sound.chunk = the<Workers>().outcome(reading);
    } catch (const std::runtime_error& error) {
      logWarning("{}", error.what());
    }
  return sound.chunk.get();
}
Mix_Music* CardSpeakers::tune(const Clip& clip) {
  const auto [place, isNew] = tunes_.try_emplace(clip.path);
  if (const auto file = isNew ? fileOf(clip) : std::nullopt) {
    place->second = Mix_LoadMUS(file->c_str());
    if (!place->second)
      logWarning("The music '{}' can't be read: {}", clip.path, Mix_GetError());
  }
  return place->second;
}

// A voice is a channel, and the number of its use.
int CardSpeakers::channelOf(Voice voice) const {
  // Voice 133 is use 2 of channel 5, as 133 = 2 * 64 + 5. Voice 0 must be ruled out, or it would
  // match channel 0 before its first use.
  const int channel = voice % 64;
  return voice && card_->uses[static_cast<std::size_t>(channel)] == voice / 64 ? channel : -1;
}
static void fade(int, void* samples, int bytes, void* fader) {
  static_cast<Fader*>(fader)->apply(static_cast<float*>(samples), static_cast<std::size_t>(bytes) / 8);
}
static int loudness(float volume) { return static_cast<int>(volume * MIX_MAX_VOLUME + 0.5f); }
Speakers::Voice CardSpeakers::play(const Clip& clip, float volume, Kind kind) {
  int channel = SoundCard::kMusic;
  if (kind == Music) {
    Mix_Music* found = tune(clip);
    Mix_VolumeMusic(loudness(volume));
    if (!found || Mix_PlayMusic(found, -1))
      return 0;
  } else {
    // Takes the first idle channel; when all 32 are busy the new sound is dropped and none is cut
    // off.
    for (channel = 0; channel < SoundCard::kChannels && Mix_Playing(channel); ++channel) {
    }
    Mix_Chunk* found = channel < SoundCard::kChannels ? chunk(clip) : nullptr;
    if (!found)
      return 0;
    Fader& fader = card_->faders[static_cast<std::size_t>(channel)];
    // Has to come before the channel starts: now_ is not atomic, and the audio thread changes it
    // from then on.
    fader.begin(kind == Loop ? 0 : volume);
    fader.fadeTo(volume);
    // An effect left over would apply the fader twice.
    Mix_UnregisterAllEffects(channel);  // of one that did not play
    Mix_RegisterEffect(channel, fade, nullptr, &fader);
    if (Mix_PlayChannel(channel, found, kind == Loop ? -1 : 0) < 0)
      return 0;
  }
  // The raised count also ends the channel's former voice.
  return ++card_->uses[static_cast<std::size_t>(channel)] * 64 + channel;
}
void CardSpeakers::setVolume(Voice voice, float volume) {
  if (const int channel = channelOf(voice); channel == SoundCard::kMusic)
    Mix_VolumeMusic(loudness(volume));
  else if (channel >= 0)
    card_->faders[static_cast<std::size_t>(channel)].fadeTo(volume);
}
void CardSpeakers::stop(Voice voice) {
  const int channel = channelOf(voice);
  if (channel < 0)
    return;
  ++card_->uses[static_cast<std::size_t>(channel)];  // from now on the voice means nothing
  if (channel == SoundCard::kMusic)
    return static_cast<void>(Mix_HaltMusic());
  card_->faders[static_cast<std::size_t>(channel)].fadeTo(0);
  // 150 ms of fading and 50 to spare, so the channel halts in silence. Until then it counts as
  // playing, and play leaves it alone.
  Mix_ExpireChannel(channel, static_cast<int>(Fader::kSeconds * 1000) + 50);
}
bool CardSpeakers::isPlaying(Voice voice) const {
  const int channel = channelOf(voice);
  return channel == SoundCard::kMusic ? Mix_PlayingMusic() : channel >= 0 && Mix_Playing(channel);
}
}  // namespace eng
