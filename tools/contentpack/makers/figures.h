#pragma once
#include <json/value.h>

#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The heroes' skeletons, from the poses and animations in `folder`, with each hero's own weapons. What is wrong with
/// them is thrown.
void addFigures(const std::string& folder, const Json::Value& equipment, Work& work);

}  // namespace contentpack
