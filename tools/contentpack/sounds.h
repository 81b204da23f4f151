#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/output.h"

namespace contentpack {

inline constexpr float kSoundRate = 22050;

/// A sound, from -1 to 1 at that rate, as a file that any player knows.
std::string waveFile(const std::vector<float>& sound);

/// Makes each sound that the list describes.
void writeSounds(const std::string& list, const Output& output);

}  // namespace contentpack
