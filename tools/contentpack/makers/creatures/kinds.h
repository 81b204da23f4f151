#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/contentpack/art/creatures/creature.h"

namespace contentpack {

/// Those that have a drawing of their own, and those that kinds.tsv in `folder` describes.
std::vector<art::Creature> readCreatures(const std::string& folder);
/// The same rows in words, by their numbers: "beast head:wolf".
std::map<unsigned, std::string> readLooks(const std::string& folder);

}  // namespace contentpack
