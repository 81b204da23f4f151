#pragma once
#include <json/value.h>

#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the heroes' skeletons with the poses and animations in `folder`, and each hero's weapons. Throws if there is a
/// mistake.
void addFigures(const std::string& folder, const Json::Value& equipment, Work& work);

}  // namespace contentpack
