#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/files/work.h"

namespace contentpack {

inline constexpr float kSoundRate = 22050;

/// Limits a sample smoothly instead of clipping it.
float rounded(float value);

/// Returns the samples, from -1 to 1, as a WAV file.
std::string waveFile(const std::vector<float>& sound);

/// Adds each sound in the list.
void addSounds(const std::string& list, Work& work);

}  // namespace contentpack
