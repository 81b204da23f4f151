#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/contentpack/art/creatures/creature.h"

namespace contentpack {

/// Returns the creatures with a drawing of their own, and those that kinds.tsv in `folder` describes.
std::vector<art::Creature> readCreatures(const std::string& folder);
/// Returns the looks in kinds.tsv by the creature's id: "beast head:wolf".
std::map<unsigned, std::string> readLooks(const std::string& folder);

}  // namespace contentpack
