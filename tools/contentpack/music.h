#pragma once
#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// Plays each tune in `folder`: sounds/bgm/NAME.mp3, of NAME.txt. What is wrong there is thrown.
void writeMusic(const std::string& folder, const Output& output);

}  // namespace contentpack
