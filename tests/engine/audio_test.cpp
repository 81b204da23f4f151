/*
 * Runs Audio against the real SDL_mixer and judges it by the mixed output, the mixer's own state
 * and the text in `said`. The fixture writes small sound files into a folder on the search path;
 * each test then calls open(), which picks an SDL driver, creates Audio and hooks listen() behind
 * the mixer. listen() runs on the audio thread and hands its findings to the test through two
 * atomics, which isLoud() waits for. A test must therefore ask isLoud() only while a device is
 * mixing, or it waits forever.
 */
#include "engine/sound/audio.h"

#include <SDL_audio.h>
#include <SDL_hints.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <optional>
#include <thread>

#include "engine/files/files.h"
#include "tests/folder.h"

namespace engine {
namespace {

// Appends the lowest `size` bytes of the number, least significant first, as RIFF requires: 11025
// in 4 bytes becomes 11 2b 00 00 in hex.
void put(std::string& bytes, uint32_t number, int size) {
  for (; size > 0; --size, number >>= 8) bytes += static_cast<char>(number);
}

/// A loud tone, by default longer than any test.
std::string wave(double seconds = 20) {
  constexpr uint32_t kRate = 11025;
  std::string data, head = "RIFF";
  // Unsigned 8-bit samples rest at 128, so 32 and 224 swing 96 to either side. The level changes
  // every 20 samples, which makes a square wave of about 275 Hz.
  for (uint32_t i = 0; i < seconds * kRate; ++i) data += i / 20 % 2 ? '\xe0' : '\x20';
  // The RIFF size leaves out its own 8 bytes: 4 for "WAVE", 24 for the format chunk and 8 for the
  // data header make 36.
  put(head, 36 + data.size(), 4);
  head += "WAVEfmt ";
  for (auto [number, size] :
       std::initializer_list<std::pair<uint32_t, int>>{{16, 4}, {1, 2}, {1, 2}, {kRate, 4}, {kRate, 4}, {1, 2}, {8, 2}})
    put(head, number, size);
  head += "data";
  put(head, data.size(), 4);
  return head + data;
}

/// An MP3 with silent frames of 128 kbit/s.
std::string mp3() {
  std::string bytes;
  for (int i = 0; i < 40; ++i) bytes += "\xff\xfb\x90\x64" + std::string(413, '\0');
  return bytes;
}

struct AudioTest : testing::Test, Folder {
  AudioTest() {
    // The extensions contradict the contents: WAV data is named .mp3 and the MP3 is named .wav.
    // The tests pass only if the format is found from the bytes.
    Files::write(folder + "tone.mp3", wave());
    Files::write(folder + "blip.mp3", wave(.05));
    Files::write(folder + "silence.wav", mp3());
    // 30 bytes end inside the format chunk, 10 bytes into its 16.
    Files::write(folder + "cut.mp3", wave().substr(0, 30));
    Files::write(folder + "empty.mp3", "");
    Files::write(folder + "text.mp3", "not a sound at all, but long enough for one");
    files().setSearchPaths({folder});
  }
  ~AudioTest() override {
    audio.reset();
    files().setSearchPaths({});
  }

  void open(const char* driver) {
    // The override priority makes this driver win over one named in the environment.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    audio.emplace();
    Mix_SetPostMix(listen, nullptr);
  }

  // Assumes 16-bit output, hence size / 2 samples. `loud` is stored before the counter grows, so a
  // thread that sees the new count also sees the result for that buffer or a later one.
  static void listen(void*, Uint8* bytes, int size) {
    const auto* samples = reinterpret_cast<const int16_t*>(bytes);
    loud = std::any_of(samples, samples + size / 2, [](int16_t sample) { return sample != 0; });
    ++buffers;
    buffers.notify_all();
  }

  /// Returns whether the output isn't silent now.
  static bool isLoud() {
    // mixing of the first buffer may have begun earlier
    for (int next = 0; next < 2; ++next) buffers.wait(buffers.load());
    // The second buffer was begun after the first had ended, so it was mixed wholly after the call
    // and shows the state the test has just set.
    return loud;
  }

  std::optional<Audio> audio;
  static inline std::atomic<int> buffers;
  static inline std::atomic<bool> loud;
};

TEST_F(AudioTest, PlaysOneTrackAtATime) {
  open("dummy");
  audio->preloadMusic("tone.mp3");
  EXPECT_FALSE(Mix_PlayingMusic());
  audio->playMusic("tone.mp3", true);
  EXPECT_TRUE(isLoud());
  audio->setMusicVolume(0);
  EXPECT_FALSE(isLoud());
  audio->setMusicVolume(1);
  audio->pauseMusic();
  EXPECT_FALSE(isLoud());
  audio->rewindMusic();
  // The position can be compared exactly because a paused track doesn't advance.
  EXPECT_EQ(Mix_GetMusicPosition(nullptr), 0);
  audio->resumeMusic();
  EXPECT_TRUE(isLoud());

  audio->preloadMusic("silence.wav");
  EXPECT_TRUE(isLoud()) << "the track before plays on";
  audio->playMusic("silence.wav", false);
  EXPECT_FALSE(isLoud());
  audio->stopMusic();
  EXPECT_FALSE(Mix_PlayingMusic());

  audio->setMusicVolume(0);
  audio->playMusic("blip.mp3", false);
  while (Mix_PlayingMusic()) ASSERT_FALSE(isLoud());  // at volume 0 the track continues to its end
  EXPECT_EQ(said, "");
}

/// Nothing is mixed while the app is in the background.
TEST_F(AudioTest, MusicContinuesWhereItStoppedAfterARest) {
  open("dummy");
  audio->setMusicVolume(.5f);
  audio->playMusic("tone.mp3", true);
  // Far enough from 0 that the check after the wake, 7 give or take 2, tells a continued track
  // from a restarted one.
  Mix_SetMusicPosition(7);
  EXPECT_TRUE(isLoud());
  audio->rest();
  const int mixed = buffers;
  audio->preloadEffect("blip.mp3");
  EXPECT_GT(audio->playEffect("blip.mp3"), 0);
  audio->setEffectsVolume(.5f);
  // Time enough for a running device to mix further buffers and so fail the next check.
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  EXPECT_EQ(buffers, mixed);

  audio->wake();
  EXPECT_EQ(Mix_Volume(-1, -1), MIX_MAX_VOLUME / 2);
  Mix_SetPostMix(listen, nullptr);
  EXPECT_TRUE(isLoud());
  EXPECT_NEAR(Mix_GetMusicPosition(nullptr), 7, 2);
  EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);
  audio->playEffect("blip.mp3", true);
  EXPECT_EQ(Mix_Playing(-1), 1) << "it can be read now, though it was requested during the rest";

  audio->pauseMusic();
  audio->rest();
  // A track chosen during the rest must start after the wake, and not inherit the pause of the one
  // before.
  audio->playMusic("silence.wav", true);
  audio->wake();
  EXPECT_TRUE(Mix_PlayingMusic());
  EXPECT_FALSE(Mix_PausedMusic());
  EXPECT_EQ(said, "");
}

TEST_F(AudioTest, PlaysSeveralEffectsAtOnce) {
  open("dummy");
  audio->preloadEffect("tone.mp3");
  const int first = audio->playEffect("tone.mp3"), second = audio->playEffect("tone.mp3", true);
  audio->playEffect("silence.wav", true);
  EXPECT_NE(first, second);
  EXPECT_EQ(Mix_Playing(-1), 3);
  EXPECT_TRUE(isLoud());
  audio->pauseEffects();
  EXPECT_FALSE(isLoud());
  audio->resumeEffects();
  audio->setEffectsVolume(0);
  EXPECT_FALSE(isLoud());
  // Stops both tones, the looped one too; only the silent effect is left.
  audio->unloadEffect("tone.mp3");
  EXPECT_EQ(Mix_Playing(-1), 1);
  audio->setEffectsVolume(1);
  for (int i = 0; i < 100; ++i) audio->playEffect("tone.mp3");
  EXPECT_TRUE(isLoud());
  audio->stopEffects();
  EXPECT_EQ(Mix_Playing(-1), 0);
  for (int i = 0; i < 3; ++i) audio->playEffect("blip.mp3");
  EXPECT_EQ(Mix_Playing(-1), 1) << "a blow that meets three is heard once";
}

TEST_F(AudioTest, BadFilesAreLoggedAndNotPlayed) {
  open("dummy");
  for (const std::string file : {"cut.mp3", "empty.mp3", "text.mp3", "missing.mp3"}) {
    said.clear();
    EXPECT_GT(audio->playEffect(file), 0);
    audio->playEffect(file);
    // Equal positions mean that the name occurs once or not at all; the next line rules out the
    // latter.
    EXPECT_EQ(said.find(file), said.rfind(file)) << "said once";
    EXPECT_NE(said.find(file), said.npos);
    said.clear();
    // A good track plays first, to show that a bad one still replaces it and leaves silence.
    audio->playMusic("tone.mp3", true);
    audio->playMusic(file, true);
    EXPECT_NE(said.find(file), said.npos);
    EXPECT_EQ(Mix_PlayingMusic() + Mix_Playing(-1), 0) << file;
  }
}

TEST_F(AudioTest, CallsWorkWithoutASoundDevice) {
  open("none such");
  audio->playMusic("tone.mp3", true);
  EXPECT_TRUE(Mix_PlayingMusic());
  EXPECT_GT(audio->playEffect("tone.mp3"), 0);
  audio->setEffectsVolume(.5f);
  EXPECT_EQ(said, "No sound device: the game goes on unheard.\n");
}

TEST_F(AudioTest, AfterAFailureTheNextWakeTriesTheDeviceAgain) {
  open("none such");
  audio->rest();
  setenv("SDL_AUDIODRIVER", "disk", 1);  // writes the sound to a file
  setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
  audio->wake();
  EXPECT_STREQ(SDL_GetCurrentAudioDriver(), "disk");
  // The environment outlives this test, so the driver is set back to one that needs no hardware.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
}

}  // namespace
}  // namespace engine
