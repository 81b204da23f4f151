/*
 * Lists a file followed by its parts: the files with the same extension in the folder named like
 * it without the extension, sorted by path.
 */
#include "tools/contentpack/parts.h"

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

namespace contentpack {

std::vector<std::string> partsOf(const std::string& file) {
  const fs::path own = file;
  std::vector<std::string> parts;
  std::error_code none;
  // A missing folder gives no parts instead of an exception.
  for (const auto& part : fs::directory_iterator(fs::path(own).replace_extension(), none))
    if (part.path().extension() == own.extension()) parts.push_back(part.path());
  std::sort(parts.begin(), parts.end());
  if (fs::exists(own)) parts.insert(parts.begin(), own);
  return parts;
}

}  // namespace contentpack
