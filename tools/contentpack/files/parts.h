#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace contentpack {

/// Returns the files in a folder with an extension such as ".json", sorted by name; "" returns its subfolders. Leaves
/// out hidden files, since editors keep temporary files there. Empty if there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::string& folder, const std::string& extension);

/// Returns the files of a table or list: for "tables/bullet.json" this file, and then tables/bullet/*.json by name.
std::vector<std::string> partsOf(const std::string& file);
/// Returns the joined text of all files of a table or list.
std::string textOf(const std::string& file);

}  // namespace contentpack
