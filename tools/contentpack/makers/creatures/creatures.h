#pragma once
#include <string>

#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the skeletons of creatures, and the sheets of those made of frames. In `folder`, kinds.tsv describes their
/// looks, motions.tsv and frames.tsv their motions. Throws if there is a mistake in kinds.tsv or frames.tsv.
void addCreatures(const std::string& folder, Work& work);

}  // namespace contentpack
