#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Draws the fonts that `list` lists: fonts/NAME.fnt, each with its page.
void addNumberFonts(const std::string& list, Work& work);

}  // namespace contentpack
