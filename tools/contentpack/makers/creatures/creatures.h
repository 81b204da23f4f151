#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The skeletons of creatures, and the sheets of those made of frames: in `folder`, kinds.tsv says who looks how, and
/// motions.tsv and frames.tsv what they do. What is wrong there is thrown.
void addCreatures(const std::string& folder, Work& work);

}  // namespace contentpack
