#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace contentpack {

/// The files in a folder with an extension such as ".json", sorted by name; "" finds its subfolders. Leaves out hidden
/// files: editors keep their own there while a file is open. Empty if there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::string& folder, const std::string& extension);

/// The files that a table or list lies in: for "tables/bullet.json" it, and then tables/bullet/*.json by name. So many
/// people can write on one list, each in a file of his own.
std::vector<std::string> partsOf(const std::string& file);
/// All that stands in them.
std::string textOf(const std::string& file);

}  // namespace contentpack
