#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the fonts in `list`: fonts/NAME.fnt, each with its picture.
void addNumberFonts(const std::string& list, Work& work);

}  // namespace contentpack
