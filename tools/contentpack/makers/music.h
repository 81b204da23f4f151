#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Plays each tune in `folder`: sounds/bgm/NAME.mp3, of NAME.txt. What is wrong there is thrown.
void addMusic(const std::string& folder, Work& work);

}  // namespace contentpack
