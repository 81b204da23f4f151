#pragma once
#include <string>
#include <vector>

namespace contentpack {

/// The rows of a list, "ui/sizes.tsv" with all ui/sizes/*.tsv before it: cells between tabs. Lines that begin with "#"
/// and empty ones don't count; missing cells at the end are empty. Throws when it can't be read or a row has too many.
std::vector<std::vector<std::string>> readRows(const std::string& list, size_t cells);

}  // namespace contentpack
