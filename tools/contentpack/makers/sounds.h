#pragma once
#include <string>
#include <vector>

#include "tools/contentpack/files/work.h"

namespace contentpack {

inline constexpr float kSoundRate = 22050;

/// Peaks are rounded in place of being cut off.
float rounded(float value);

/// A sound, from -1 to 1 at that rate, as a file that any player knows.
std::string waveFile(const std::vector<float>& sound);

/// Makes each sound that the list describes.
void addSounds(const std::string& list, Work& work);

}  // namespace contentpack
