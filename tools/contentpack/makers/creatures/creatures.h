#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The skeletons of creatures, and the sheets of those made of frames: motions.tsv and frames.tsv in `folder` say what
/// they do. What is wrong there is thrown.
void addCreatures(const std::string& folder, Work& work);

/// All motions of one, each as a strip of pictures, to judge the weight of its blows.
void drawStrips(const std::string& folder, unsigned creature, const std::string& file);

}  // namespace contentpack
