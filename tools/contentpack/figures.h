#pragma once
#include <json/value.h>

#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// The heroes' skeletons, from the poses and animations in `folder`, with each hero's own weapons. What is wrong with
/// them is thrown.
void writeFigures(const std::string& folder, const Json::Value& equipment, const Output& output);

}  // namespace contentpack
