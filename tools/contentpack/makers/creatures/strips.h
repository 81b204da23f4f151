#pragma once
#include <string>

namespace contentpack {

/// All motions of a creature, each as a strip of pictures, to judge the weight of its blows. "all" draws everybody side
/// by side, to see whether they go together.
void drawStrips(const std::string& folder, const std::string& number, const std::string& file);

}  // namespace contentpack
