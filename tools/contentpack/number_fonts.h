#pragma once
#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// Draws the fonts that `file` lists: fonts/NAME.fnt, each with its page.
void writeNumberFonts(const std::string& file, const Output& output);

}  // namespace contentpack
