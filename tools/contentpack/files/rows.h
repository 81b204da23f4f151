#pragma once
#include <string>
#include <vector>

namespace contentpack {

/// The rows of a list, "ui/sizes.tsv" with all ui/sizes/*.tsv before it: cells between tabs. Lines that begin with "#"
/// and empty ones don't count; missing cells at the end are empty. The first `named` cells are a row's name. Throws
/// when it can't be read, a row has too many cells, or two rows have one name.
std::vector<std::vector<std::string>> readRows(const std::string& list, size_t cells, size_t named = 0);

}  // namespace contentpack
