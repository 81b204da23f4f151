#pragma once
#include <string>
#include <vector>

namespace contentpack {

/// The files that a table or list lies in: for "tables/bullet.json" it, and then tables/bullet/*.json by name. So many
/// people can write on one list, each in a file of his own.
std::vector<std::string> partsOf(const std::string& file);
/// All that stands in them.
std::string textOf(const std::string& file);

}  // namespace contentpack
