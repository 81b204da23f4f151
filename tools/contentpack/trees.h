#pragma once
#include "tools/contentpack/tables.h"

// Behaviour trees, ai/NAME.json. The game finds them where it finds its tables.

namespace contentpack {

void checkTrees(const std::string& folder, const Tables& tables, Problems& problems);
void packTrees(const std::string& folder, const Output& output, const std::string& key);

}  // namespace contentpack
