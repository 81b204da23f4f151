// Generates sounds from noise and tones that glide from one pitch to another: enough for attacks, jumps and cries.
#include "tools/contentpack/makers/sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <random>
#include <sstream>
#include <vector>

#include "tools/contentpack/files/parts.h"
#include "tools/contentpack/files/rows.h"

namespace contentpack {
namespace {

constexpr float kCircle = 6.2831853f;

struct Glide {
  float volume = 0, from = 0, to = 0;  // in Hz
  float at(float part) const { return from * std::pow(to / from, part); }
};

/// Reads "VOLUME FROM TO"; an empty text is silent.
std::vector<Glide> readGlides(const std::string& text) {
  std::vector<Glide> glides;
  std::istringstream words(text);
  for (Glide one; words >> one.volume >> one.from >> one.to;) glides.push_back(one);
  return glides;
}

/// Adds noise filtered to a band around a pitch.
void addWind(std::vector<float>& sound, const Glide& glide) {
  std::mt19937 random(1);
  constexpr float kNarrow = .5f;
  float low = 0, band = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(sound.size());
    const float noise = static_cast<float>(random() % 2001) / 1000 - 1;
    const float pitch = 2 * std::sin(kCircle / 2 * std::min(glide.at(part), kSoundRate / 7) / kSoundRate);
    low += pitch * band;
    band += pitch * (noise - low - kNarrow * band);
    sound[i] += band * glide.volume;
  }
}

void addTone(std::vector<float>& sound, size_t begin, size_t end, const Glide& glide) {
  float turn = 0;
  for (size_t i = begin; i < end; ++i) {
    const float part = static_cast<float>(i - begin) / static_cast<float>(end - begin);
    turn += glide.at(part) / kSoundRate;
    sound[i] += (std::sin(turn * kCircle) + .35f * std::sin(turn * 2 * kCircle)) * glide.volume * (1 - part * part);
  }
}

/// Returns the volume at a part of the sound's length, from 0 to 1. The volume rises until `peak`, and then fades.
float loudness(float part, float peak) {
  return part < peak ? part / peak : std::exp(-3.5f * (part - peak)) * std::min(1.f, (1 - part) * 8);
}

}  // namespace

float rounded(float value) {
  constexpr float kStraight = .5f, kRest = .45f;
  const float over = std::abs(value) - kStraight;
  return over <= 0 ? value : std::copysign(kStraight + kRest * std::tanh(over / kRest), value);
}

std::string waveFile(const std::vector<float>& sound) {
  std::string bytes;
  const auto add = [&](uint32_t value, int size) {
    for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> (8 * i));
  };
  const auto size = static_cast<uint32_t>(sound.size() * 2), rate = static_cast<uint32_t>(kSoundRate);
  bytes = "RIFF";
  add(36 + size, 4);
  bytes += "WAVEfmt ";
  add(16, 4), add(1, 2), add(1, 2), add(rate, 4), add(rate * 2, 4), add(2, 2), add(16, 2);
  bytes += "data";
  add(size, 4);
  for (const float value : sound) add(static_cast<uint16_t>(std::lround(std::clamp(value, -1.f, 1.f) * 32000)), 2);
  return bytes;
}

namespace {

/// Halves the distance to an average loudness in dB, and limits peaks smoothly.
void level(std::vector<float>& sound) {
  constexpr float kMiddle = .08f;
  constexpr size_t kHeard = static_cast<size_t>(.05f * kSoundRate);  // only the loudest .05 seconds count
  float loudest = 1e-4f, sum = 0;
  for (size_t i = 0; i < sound.size(); ++i) {
    sum += sound[i] * sound[i] - (i < kHeard ? 0 : sound[i - kHeard] * sound[i - kHeard]);
    loudest = std::max(loudest, std::sqrt(std::max(sum, 0.f) / kHeard));
  }
  for (float& value : sound) value = rounded(value * std::sqrt(kMiddle / loudest));
}

void writeSounds(const std::string& list, const Output& output) {
  forEachRow(list, 5, 1, [&](const Row& row) {
    std::vector<float> sound(static_cast<size_t>(std::stof(row[1]) * kSoundRate));
    for (const Glide& wind : readGlides(row[3])) addWind(sound, wind);
    const auto tones = readGlides(row[4]);  // played one after the other
    for (size_t i = 0; i < tones.size(); ++i)
      addTone(sound, sound.size() * i / tones.size(), sound.size() * (i + 1) / tones.size(), tones[i]);
    for (size_t i = 0; i < sound.size(); ++i)
      sound[i] *= loudness(static_cast<float>(i) / static_cast<float>(sound.size()), std::stof(row[2]));
    level(sound);
    output.write("sounds/sfx/" + row[0] + ".mp3", waveFile(sound));
  });
}

}  // namespace

void addSounds(const std::string& list, Work& work) {
  work.add(list, textOf(list), [=](const Output& output) { writeSounds(list, output); });
}

}  // namespace contentpack
