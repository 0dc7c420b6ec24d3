/*
 * Checks sound from the component down to SDL. AudioSource is tried against the list of what
 * Speakers has played, without a device; Limiter and Fader work on plain stereo samples, left and
 * right in turn. The last two tests start Devices with SDL's drivers chosen through the
 * environment, which must be set before Devices is made.
 */
#include <gtest/gtest.h>
#include <cmath>
#include <fstream>
#include "Engine/Application/Resources.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Workers.h"
#include "Engine/Window/AudioSource.h"
#include "Engine/Window/Devices.h"
#include "Engine/Window/Fader.h"
#include "Engine/Window/Limiter.h"
#include "Tests/Engine/Base/TestFolder.h"

using namespace eng;

struct SoundTest : testing::Test {
  Engine engine;
  Context::Scope scope{engine};
  AudioSource& source = engine.makeEmpty("speaker").add<AudioSource>();
  std::vector<Speakers::Played>& played = the<Speakers>().played;
};

TEST_F(SoundTest, VolumeAndMuteActOnWhatPlays) {
  source.clip = {"engine"};
  source.loop = true;
  source.setVolume(0.5f);
  source.play();
  source.playOnce({"shot"}, 0.5f);
  // An empty clip plays nothing, so only two are counted.
  source.playOnce({});
  ASSERT_EQ(played.size(), 2u);
  EXPECT_EQ(played[0].volume, 0.5f);
  // The source's volume times the shot's own: 0.5 * 0.5.
  EXPECT_EQ(played[1].volume, 0.25f);
  source.setMute(true);
  EXPECT_EQ(played[0].volume, 0);
  // Set while muted, the volume is remembered and heard only after the mute ends.
  source.setVolume(1);
  source.setMute(false);
  EXPECT_EQ(played[0].volume, 1);
  EXPECT_TRUE(source.isPlaying());
  source.object().setActive(false);
  EXPECT_FALSE(played[0].playing);
  EXPECT_FALSE(source.isPlaying());
}

TEST(LimiterTest, KeepsLoudSumsBelowTheLimitAndQuietOnesAsTheyAre) {
  Limiter limiter;
  std::vector<float> samples(2 * 48000);
  // i / 2 gives both channels of a frame the same value. The first 24000 frames reach 3, the rest
  // 0.5.
  for (std::size_t i = 0; i < samples.size(); ++i)
    samples[i] = (i < 48000 ? 3 : 0.5f) * std::sin(static_cast<float>(i / 2) * 0.05f);
  const auto before = samples;
  limiter.apply(samples.data(), samples.size() / 2);
  float loudest = 0;
  for (const float s : samples)
    loudest = std::max(loudest, std::abs(s));
  EXPECT_LE(loudest, 0.9001f);
  // Loud parts are brought down to just under 0.9 and no further, and the last sample shows that
  // the quiet part gets its full strength back.
  EXPECT_GT(loudest, 0.89f);
  EXPECT_FLOAT_EQ(samples.back(), before.back());
}

TEST(FaderTest, TwoLoopsCrossWithoutAJumpOrAHole) {
  Fader idle, moving;
  idle.begin(1);
  moving.begin(0);
  idle.fadeTo(0);
  moving.fadeTo(1);
  std::vector<float> a(2 * 9600, 0.5f), b = a;
  // 1920 samples are 960 stereo frames. The fade has to carry on from one block to the next.
  for (std::size_t done = 0; done < a.size(); done += 1920) {  // as a sound card asks for them
    idle.apply(&a[done], 960);
    moving.apply(&b[done], 960);
  }
  for (std::size_t i = 2; i < a.size(); ++i) {
    // i - 2 is the same channel one frame earlier. Falling from 0.5 to 0 by at most 0.0001 takes
    // 5000 frames or more, so the fade crosses several blocks.
    ASSERT_NEAR(a[i], a[i - 2], 0.0001f) << i;
    ASSERT_NEAR(a[i] + b[i], 0.5f, 0.001f) << i;
  }
  EXPECT_EQ(a.back(), 0);
}

// The libraries set themselves up once in a process, so each try is another one.
TEST(DevicesTest, ReadsItsFirstSoundsOnSeveralThreads) {
  // Runs each child as a fresh start of the program instead of a bare fork, as threads require.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto startsAndPlays = [] {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Devices devices({.title = "Test"});
    Engine engine;
    const Context::Scope scope(engine);
    engine.service<Workers>().threads = 3;
    devices.serve(engine);
    const std::vector<Clip> clips{{"Sounds/click"}, {"Sounds/shot"}, {"Sounds/win"}};
    for (const Clip& clip : clips)
      the<Speakers>().prepare(clip);
    // Asked for at once, while the prepared clips may still be being read by the workers.
    bool heard = the<Speakers>().play({"Sounds/menu-music"}, 1, Speakers::Music);
    for (const Clip& clip : clips)
      heard = heard && the<Speakers>().play(clip, 1, Speakers::Loop);
    // Leaves without destructors; the exit code alone carries the answer to the parent.
    std::_Exit(heard ? 0 : 1);
  };
  // An error in the timing of threads need not show at the first try.
  for (int i = 0; i < 20; ++i)
    EXPECT_EXIT(startsAndPlays(), testing::ExitedWithCode(0), "");
}

// The real thing, on machines without a card too.
TEST(DevicesTest, PlaysOnWithoutDisplayAndSoundCard) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "none-such", 1);
  const TestFolder files;
  // The length is given because the text contains zero bytes, at which a plain C string would end.
  std::string wav("RIFF\x34\x7d\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\x10\x7d\0\0", 44);
  wav.resize(44 + 32016, '\0');  // two seconds
  files.write("beep.wav", wav);
  files.write("bad.ogg", "no sound");
  Devices devices({.title = "Test"});
  {
    // The block ends the engine before the devices that serve it.
    Engine engine;
    const Context::Scope scope(engine);
    engine.provide(std::make_unique<Resources>(files.folder));
    devices.serve(engine);
    std::string log;
    engine.log.target = [&](LogLevel, const std::string& text) { log += text; };
    auto& speakers = the<Speakers>();
    const auto voice = speakers.play({"beep"}, 1, Speakers::Loop);
    EXPECT_TRUE(speakers.isPlaying(voice));
    speakers.stop(voice);
    EXPECT_FALSE(speakers.isPlaying(voice));
    const auto next = speakers.play({"beep"}, 1, Speakers::Once);  // the same channel
    // A voice is not its channel: the old number stays silent though its channel plays again.
    EXPECT_TRUE(speakers.isPlaying(next) && !speakers.isPlaying(voice));
    // A sound that cannot be read or found gives 0 and a line in the log with its name, not an
    // exception.
    EXPECT_EQ(speakers.play({"bad"}, 1, Speakers::Once), 0);
    EXPECT_EQ(speakers.play({"missing"}, 1, Speakers::Music), 0);
    EXPECT_NE(log.find("'bad'"), std::string::npos);
    EXPECT_NE(log.find("'missing'"), std::string::npos);
    // Many at once; the answers do not matter, only that the engine goes on.
    for (int i = 0; i < 40; ++i)
      speakers.play({"beep"}, 1, Speakers::Once);
    EXPECT_TRUE(devices.pump(engine));
    engine.step(devices.nextFrame());
  }
}
