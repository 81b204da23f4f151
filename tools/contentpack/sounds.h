#pragma once
#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// Makes each sound that the list describes.
void writeSounds(const std::string& list, const Output& output);

}  // namespace contentpack
