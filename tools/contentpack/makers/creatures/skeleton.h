#pragma once
#include "tools/contentpack/files/output.h"
#include "tools/contentpack/makers/creatures/motions.h"

namespace contentpack {

/// Writes skeleton/NUMBER.json with its atlas; for a talking face, the file that `portrait` names.
void writeSkeleton(const art::Creature& creature, const std::map<std::string, Motion>& motions, const Output& output);

}  // namespace contentpack
