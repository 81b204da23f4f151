#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the music in `folder`: sounds/bgm/NAME.mp3 for each NAME.txt.
void addMusic(const std::string& folder, Work& work);

}  // namespace contentpack
