#pragma once
#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// The heroes' skeletons, from the poses and animations in `folder`. What is wrong with them is thrown.
void writeFigures(const std::string& folder, const Output& output);

}  // namespace contentpack
