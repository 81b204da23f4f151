/*
 * Lets a table or list be split over several files: the file itself, if it exists, and those in
 * the folder of the same name.
 */
#include "tools/contentpack/files/parts.h"

#include <algorithm>
#include <filesystem>

#include "tools/contentpack/files/output.h"

namespace fs = std::filesystem;

namespace contentpack {

std::vector<fs::path> filesIn(const std::string& folder, const std::string& extension) {
  std::vector<fs::path> files;
  std::error_code none;
  // With the error code, a missing folder gives an empty loop instead of an exception.
  for (const auto& file : fs::directory_iterator(folder, none))
    if (const fs::path& path = file.path(); path.extension() == extension && !path.filename().string().starts_with('.'))
      files.push_back(path);
  // A folder lists its files in no fixed order, so without this the joined text could vary.
  std::sort(files.begin(), files.end());
  return files;
}

std::vector<std::string> partsOf(const std::string& file) {
  const fs::path own = file;
  std::vector<std::string> parts;
  if (fs::exists(own)) parts.push_back(own);
  for (const fs::path& part : filesIn(fs::path(own).replace_extension(), own.extension())) parts.push_back(part);
  return parts;
}

std::string textOf(const std::string& file) {
  std::string text;
  for (const std::string& part : partsOf(file)) text += readFile(part);
  return text;
}

}  // namespace contentpack
