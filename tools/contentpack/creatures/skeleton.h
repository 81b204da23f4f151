#pragma once
#include "tools/contentpack/creatures/motions.h"
#include "tools/contentpack/output.h"

namespace contentpack {

/// skeleton/NUMBER.json with its atlas.
void writeSkeleton(const art::Creature& creature, const std::map<std::string, Motion>& motions, const Output& output);

}  // namespace contentpack
