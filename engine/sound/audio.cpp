#include "engine/sound/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <future>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/thread_pool.h"
#include "engine/draw/late_pictures.h"
#include "engine/files/files.h"
#include "engine/time/steady_clock.h"

namespace engine {
namespace {

constexpr int kFrequency = 44100, kStereo = 2;
constexpr int kBuffer = 1024;       // samples: a delay of 1/43 second
constexpr int kEffectsAtOnce = 32;  // more effects than this at a time aren't played

int mixerVolume(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

bool openDevice() {
  // Checks for devices first, since opening a missing one makes system libraries print warnings.
  return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(0) != 0 &&
         Mix_OpenAudio(kFrequency, MIX_DEFAULT_FORMAT, kStereo, kBuffer) == 0;
}

void closeDevice() {
  Mix_AllocateChannels(0);  // otherwise setting a volume would look for channels that don't exist
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

/// Returns null for a missing file, which every loader refuses.
SDL_RWops* streamOf(const std::optional<std::string>& bytes) {
  return bytes ? SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size())) : nullptr;
}

void complain(const std::string& file, bool isThere) {
  logError("sound " + file + ": " + (isThere ? Mix_GetError() : "is missing"));
}

}  // namespace

/// Guards decoding: SDL_mixer initialises its decoders on first use, which isn't thread-safe.
static std::mutex reading;

struct Audio::Track {
  ~Track() { close(); }
  void open() {
    std::lock_guard lock(reading);
    music = Mix_LoadMUS_RW(streamOf(bytes), 1);
    if (!music) complain(file, bytes.has_value());
  }
  void close() { Mix_FreeMusic(std::exchange(music, nullptr)); }
  void play() const {
    if (!music) return;
    Mix_PlayMusic(music, loops ? -1 : 1);
    if (position > 0) Mix_SetMusicPosition(position);
    if (paused) Mix_PauseMusic();
  }

  std::string file;
  std::optional<std::string> bytes;  // the mixer reads them while playing
  Mix_Music* music = nullptr;
  // State for continuing after `rest`.
  bool plays = false, loops = false, paused = false;
  double position = 0;  // seconds
};

struct Audio::Effect {
  ~Effect() {
    for (Mix_Chunk* voice : voices.get()) Mix_FreeChunk(voice);
  }

  /// Variants of the sound, which are played in turn. A worker thread decodes them. Empty for a damaged file, so that
  /// it isn't read again each time.
  std::shared_future<std::vector<Mix_Chunk*>> voices;
  size_t next = 0;
  double began = 0;
};

/// Returns the sound with its pitch multiplied by `pitch`.
static Mix_Chunk* pitched(const Mix_Chunk& sound, double pitch) {
  int channels = kStereo;
  Mix_QuerySpec(nullptr, nullptr, &channels);
  const auto width = static_cast<size_t>(channels), moments = sound.alen / sizeof(int16_t) / width;
  const auto count = static_cast<size_t>(static_cast<double>(moments) / pitch);
  const auto* from = reinterpret_cast<const int16_t*>(sound.abuf);
  auto* to = static_cast<int16_t*>(SDL_malloc(count * width * sizeof(int16_t)));
  for (size_t i = 0; i < count * width; ++i) {
    const double place = static_cast<double>(i / width) * pitch;
    const auto at = std::min(static_cast<size_t>(place), moments - 2);
    const int16_t* now = from + at * width + i % width;
    to[i] = static_cast<int16_t>(std::lround(std::lerp(*now, now[width], place - static_cast<double>(at))));
  }
  Mix_Chunk* chunk =
      Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(to), static_cast<Uint32>(count * width * sizeof(int16_t)));
  chunk->allocated = 1;  // the mixer frees the samples with the chunk
  return chunk;
}

Audio& audio() {
  static Audio own;
  return own;
}

Audio::Audio() { open(); }

void Audio::open() {
  if (!openDevice()) {
    logInfo("No sound device: the game goes on unheard.");
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    openDevice();
    SDL_ResetHint(SDL_HINT_AUDIODRIVER);  // the next `wake` tries the real device again
  }
  Mix_AllocateChannels(kEffectsAtOnce);
}

Audio::~Audio() {
  music_.reset();
  nextMusic_.reset();
  effects_.clear();
  if (!rests_) closeDevice();
  Mix_Quit();
}

void Audio::rest() {
  if (std::exchange(rests_, true)) return;
  for (auto& [file, effect] : effects_) effect->voices.wait();  // decoding needs an open device
  if (music_) {
    music_->plays = Mix_PlayingMusic();
    music_->paused = Mix_PausedMusic();
    music_->position = music_->plays ? Mix_GetMusicPosition(music_->music) : 0;
    music_->close();
  }
  if (nextMusic_) nextMusic_->close();
  musicVolume_ = Mix_VolumeMusic(-1);
  effectsVolume_ = Mix_Volume(-1, -1);
  closeDevice();
}

void Audio::wake() {
  if (!std::exchange(rests_, false)) return;
  open();
  Mix_VolumeMusic(musicVolume_);
  Mix_Volume(-1, effectsVolume_);
  for (Track* track : {music_.get(), nextMusic_.get()})
    if (track) track->open();
  if (music_ && music_->plays) music_->play();
}

std::unique_ptr<Audio::Track> Audio::loadMusic(const std::string& file) const {
  auto track = std::make_unique<Track>();
  track->file = file;
  track->bytes = files().read(file);
  if (!rests_) track->open();
  return track;
}

void Audio::preloadMusic(const std::string& file) {
  const bool loaded = (music_ && music_->file == file) || (nextMusic_ && nextMusic_->file == file);
  if (!loaded) nextMusic_ = loadMusic(file);
}

void Audio::playMusic(const std::string& file, bool loop) {
  preloadMusic(file);
  if (nextMusic_ && nextMusic_->file == file) music_ = std::move(nextMusic_);
  music_->plays = true;
  music_->loops = loop;
  music_->paused = false;
  music_->position = 0;
  music_->play();
}

void Audio::pauseMusic() { Mix_PauseMusic(); }
void Audio::resumeMusic() { Mix_ResumeMusic(); }
void Audio::rewindMusic() { Mix_RewindMusic(); }
void Audio::stopMusic() { music_ = nullptr; }
void Audio::setMusicVolume(float volume) { Mix_VolumeMusic(musicVolume_ = mixerVolume(volume)); }

static std::vector<Mix_Chunk*> readVoices(const std::string& file) {
  const auto bytes = files().read(file);
  std::lock_guard lock(reading);
  Mix_Chunk* sound = Mix_LoadWAV_RW(streamOf(bytes), 1);
  if (!sound) return complain(file, bytes.has_value()), std::vector<Mix_Chunk*>{};
  std::vector voices{sound};
  // Short sounds are played often, so they get variants.
  constexpr Uint32 kHalfASecond = kFrequency * kStereo * sizeof(int16_t) / 2;
  if (sound->alen > kBuffer && sound->alen < kHalfASecond)
    for (const double pitch : {1.04, .96}) voices.push_back(pitched(*sound, pitch));
  return voices;
}

Audio::Effect* Audio::findEffect(const std::string& file) {
  static auto* reader = new ThreadPool(1);
  auto& effect = effects_[file];
  if (effect) return effect.get();
  effect.reset(new Effect{reader->submit([file] {
    const auto voices = readVoices(file);
    SDL_TLSCleanup();  // frees SDL's error buffer of this thread
    return voices;
  })});
  return effect.get();
}

void Audio::preloadEffect(const std::string& file) {
  if (!rests_) findEffect(file);
}

bool Audio::areEffectsThere() const {
  return std::ranges::all_of(effects_, [](const auto& effect) {
    const auto& voices = effect.second->voices;
    if (!latePictures().mayComeLate()) voices.wait();
    return voices.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
}

int Audio::playEffect(const std::string& file, bool loop) {
  ++lastEffect_;
  if (rests_) return lastEffect_;
  Effect& effect = *findEffect(file);
  const auto& voices = effect.voices.get();
  constexpr double kAtOnce = .05;  // several equal sounds within this time are played once
  if (voices.empty() || (!loop && steadyClock() - effect.began < kAtOnce)) return lastEffect_;
  effect.began = steadyClock();
  Mix_PlayChannel(-1, voices[effect.next++ % voices.size()], loop ? -1 : 0);
  return lastEffect_;
}

void Audio::unloadEffect(const std::string& file) { effects_.erase(file); }
void Audio::pauseEffects() { Mix_Pause(-1); }
void Audio::resumeEffects() { Mix_Resume(-1); }
void Audio::stopEffects() { Mix_HaltChannel(-1); }
void Audio::setEffectsVolume(float volume) { Mix_Volume(-1, effectsVolume_ = mixerVolume(volume)); }

}  // namespace engine
