// A music file has the tempo in beats per minute, the frequency of the note 1 in Hz, and the notes of each voice: 1 to
// 7 are the steps of the scale, each ' after one raises it by an octave, each , lowers it, - holds the note, and 0 is a
// rest. Each sign lasts half a beat; "|" and spaces are ignored. A voice may have several lines. Shorter voices are
// repeated, and so is the whole piece: the end of the last notes is heard at its beginning.
#include "tools/contentpack/makers/music.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <random>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "tools/contentpack/files/parts.h"
#include "tools/contentpack/makers/sounds.h"

namespace contentpack {
namespace {

constexpr float kCircle = 6.2831853f;

/// An instrument: frequencies and volumes of its overtones, and how fast they fade.
struct Voice {
  const char* name;
  float volume;
  float seconds;  ///< until a note of 440 Hz has faded to a third; 0: a wind instrument, whose notes don't fade
  struct Overtone {
    float pitch, volume;
  } overtones[5];
  float noise = 0;  ///< volume of the noise at the start: the part of a drum that a phone's speaker can play
};
constexpr Voice kVoices[] = {
    {"flute", .42f, 0, {{1, 1}, {2, .3f}, {3, .12f}}},
    {"harp", .22f, .7f, {{1, 1}, {2, .45f}, {3, .22f}, {4, .12f}, {5, .06f}}},
    {"lute", .55f, .4f, {{1, .8f}, {2, .7f}, {3, .5f}, {4, .3f}, {5, .2f}}},
    {"bass", .22f, .3f, {{1, 1}, {2, .6f}, {3, .35f}, {5, .2f}, {8, .1f}}},
    {"drum", .4f, .03f, {{1, 1}, {1.59f, .5f}, {2.14f, .3f}}, .3f},
};

struct Note {
  float pitch;
  int begin, length;  // in half beats
};

struct Part {
  const Voice* voice = nullptr;
  std::vector<Note> notes;
  int length = 0;

  void hold() {
    if (!notes.empty() && notes.back().begin + notes.back().length == length) ++notes.back().length;
    ++length;
  }

  void read(const std::string& signs, float pitch) {
    constexpr int kSemitones[] = {0, 2, 4, 5, 7, 9, 11};
    for (const char sign : signs) {
      if (sign >= '1' && sign <= '7')
        notes.push_back({pitch * std::pow(2.f, static_cast<float>(kSemitones[sign - '1']) / 12), length++, 1});
      else if (sign == '0')
        ++length;
      else if (sign == '-')
        hold();
      else if ((sign == '\'' || sign == ',') && !notes.empty())
        notes.back().pitch *= sign == ',' ? .5f : 2;
      else if (sign != ' ' && sign != '|')
        throw std::runtime_error(std::string("\"") + sign + "\" is no sign of a tune");
    }
  }
};

/// A looped sound: a note that is still heard at the end continues at the beginning.
class Loop {
 public:
  explicit Loop(size_t size) : sound_(size) {}

  void play(const Voice& voice, size_t begin, float pitch, float seconds) {
    if (voice.noise > 0) rustle(begin, voice.noise);
    for (const auto& [ratio, volume] : voice.overtones) {
      if (volume == 0 || ratio * pitch > kSoundRate / 2) continue;
      if (voice.seconds > 0)
        strike(begin, ratio * pitch, voice.volume * volume, voice.seconds * std::sqrt(440 / pitch) / ratio);
      else
        blow(begin, ratio * pitch, voice.volume * volume, seconds);
    }
  }

  /// Returns the samples. All pieces have the same loudness on a phone's speaker, which hardly plays frequencies below
  /// 450 Hz.
  std::vector<float> finish() {
    constexpr float kLoudness = .05f;  // lower than the sounds of a fight
    double sum = 0;
    float low = 0;  // the frequencies below 450 Hz
    for (const float value : sound_) {
      low += .12f * (value - low);
      sum += (value - low) * (value - low);
    }
    const auto loudness = static_cast<float>(std::sqrt(sum / static_cast<double>(sound_.size())));
    for (float& value : sound_) value = rounded(value * kLoudness / std::max(loudness, 1e-4f));
    return std::move(sound_);
  }

 private:
  void rustle(size_t begin, float volume) {
    constexpr float kFade = .012f * kSoundRate;
    std::minstd_rand random(1);
    float before = 0;
    for (float i = 0; i < 5 * kFade; ++i) {
      const float now = (static_cast<float>(random() % 2001) / 1000 - 1) * std::exp(-i / kFade);
      sound_[(begin + static_cast<size_t>(i)) % sound_.size()] += volume * (now - std::exchange(before, now)) / 2;
    }
  }

  void strike(size_t begin, float pitch, float volume, float fade) {
    const float fading = std::exp(-1 / (fade * kSoundRate)), turn = kCircle * pitch / kSoundRate;
    float before = 0, now = volume * std::sin(turn);
    const auto end = static_cast<size_t>(6 * fade * kSoundRate);
    for (size_t i = 0; i < end; ++i) {
      sound_[(begin + i) % sound_.size()] += now;
      const float next = 2 * fading * std::cos(turn) * now - fading * fading * before;
      before = std::exchange(now, next);
    }
  }

  void blow(size_t begin, float pitch, float volume, float seconds) {
    constexpr float kSwell = .06f, kEnd = .12f, kTrembles = 5, kTremble = .004f;
    float turn = 0;
    const auto end = static_cast<size_t>((seconds + kEnd) * kSoundRate);
    for (size_t i = 0; i < end; ++i) {
      const float time = static_cast<float>(i) / kSoundRate;
      const float trembling = std::min(time, .5f) * 2 * kTremble * std::sin(kCircle * kTrembles * time);
      turn += pitch * (1 + trembling) / kSoundRate;
      const float loud = std::min({1.f, time / kSwell, (seconds + kEnd - time) / kEnd});
      sound_[(begin + i) % sound_.size()] += volume * loud * std::sin(kCircle * turn);
    }
  }

  std::vector<float> sound_;
};

std::vector<float> play(const std::string& text) {
  std::map<std::string, Part> parts;
  float beats = 0, pitch = 0;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string name, signs;
    if (!(words >> name) || name[0] == '#') continue;
    if (name == "beats" && words >> beats) continue;
    if (name == "pitch" && words >> pitch) continue;
    const auto* voice = std::find_if(std::begin(kVoices), std::end(kVoices), [&](auto& v) { return v.name == name; });
    if (voice == std::end(kVoices)) throw std::runtime_error("there is no voice \"" + name + '"');
    if (beats <= 0 || pitch <= 0) throw std::runtime_error("beats and pitch come first");
    std::getline(words, signs);
    parts[name].voice = voice;
    parts[name].read(signs, pitch);
  }
  int length = 0;
  for (const auto& [name, part] : parts) {
    if (!part.length) throw std::runtime_error("no notes for \"" + name + '"');
    length = std::max(length, part.length);
  }
  if (!length) throw std::runtime_error("nothing plays");

  const float sign = 30 / beats;
  const auto at = [&](int signs) { return static_cast<size_t>(static_cast<float>(signs) * sign * kSoundRate); };
  Loop loop(at(length));
  for (const auto& [name, part] : parts)
    for (int round = 0; round < length; round += part.length)
      for (const Note& note : part.notes)
        if (round + note.begin < length)
          loop.play(*part.voice, at(round + note.begin), note.pitch, static_cast<float>(note.length) * sign);
  return loop.finish();
}

}  // namespace

void addMusic(const std::string& folder, Work& work) {
  for (const std::filesystem::path& path : filesIn(folder, ".txt")) {
    const std::string tune = readFile(path);
    work.add(path, tune, [=](const Output& output) {
      try {
        output.write("sounds/bgm/" + path.stem().string() + ".mp3", waveFile(play(tune)));
      } catch (const std::runtime_error& problem) {
        throw std::runtime_error(path.string() + ": " + problem.what());
      }
    });
  }
}

}  // namespace contentpack
