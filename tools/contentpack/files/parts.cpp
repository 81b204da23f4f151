#include "tools/contentpack/files/parts.h"

#include <algorithm>
#include <filesystem>

#include "tools/contentpack/files/output.h"

namespace fs = std::filesystem;

namespace contentpack {

std::vector<std::string> partsOf(const std::string& file) {
  const fs::path own = file;
  std::vector<std::string> parts;
  std::error_code none;
  for (const auto& part : fs::directory_iterator(fs::path(own).replace_extension(), none))
    if (part.path().extension() == own.extension()) parts.push_back(part.path());
  std::sort(parts.begin(), parts.end());
  if (fs::exists(own)) parts.insert(parts.begin(), own);
  return parts;
}

std::string textOf(const std::string& file) {
  std::string text;
  for (const std::string& part : partsOf(file)) text += readFile(part);
  return text;
}

}  // namespace contentpack
