#pragma once
#include "tools/contentpack/files/output.h"
#include "tools/contentpack/makers/creatures/motions.h"

namespace contentpack {

/// Writes skeleton/NUMBER.json with its atlas.
void writeSkeleton(const art::Creature& creature, const std::map<std::string, Motion>& motions, const Output& output);

}  // namespace contentpack
