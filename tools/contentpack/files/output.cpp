/*
 * Reads and writes whole files for the packer and gathers errors as problems. Each Output lists
 * the files written through it in written_, without a lock, so threads each need an Output of
 * their own.
 */
#include "tools/contentpack/files/output.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace contentpack {

void readFrom(const std::string& place, Problems& problems, const std::function<void()>& read) {
  try {
    read();
  } catch (const std::exception& problem) {
    problems.push_back(place + ": " + problem.what());
  }
}

void throwAll(const Problems& problems) {
  std::string lines;
  for (const std::string& problem : problems) lines += (lines.empty() ? "" : "\n") + problem;
  if (!lines.empty()) throw std::runtime_error(lines);
}

std::string readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + ": can't be read");
  std::string bytes(fs::file_size(path), '\0');
  file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return bytes;
}

void Output::write(const std::string& name, std::string_view bytes) const {
  const fs::path path = fs::path(folder_) / name;
  written_.push_back(name);
  std::error_code none;
  // With the error code, a missing file gives the size -1 instead of an exception, so it gets
  // written. Comparing sizes first spares reading a file whose size differs.
  if (fs::file_size(path, none) == bytes.size() && readFile(path) == bytes) return;
  fs::create_directories(path.parent_path());
  // Writes a new file and renames it, so that a running game never reads half of it.
  const fs::path fresh = path.string() + "." + std::to_string(getpid());
  std::ofstream file(fresh, std::ios::binary);
  file << bytes;
  file.close();
  // Checked after close(), since an error may show only when the last bytes are flushed.
  if (!file) throw std::runtime_error(path.string() + ": can't be written");
  fs::rename(fresh, path);
}

}  // namespace contentpack
