#pragma once
#include "tools/contentpack/tables.h"

// The behaviour trees in ai/NAME.json. They are packed like tables.

namespace contentpack {

void checkTrees(const std::string& folder, const Tables& tables, Problems& problems);
void packTrees(const std::string& folder, const Output& output, const std::string& key);

}  // namespace contentpack
