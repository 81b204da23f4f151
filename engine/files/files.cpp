/*
 * Looks up file names in the search folders, reads whole files and replaces files durably. `read`,
 * `exists` and `fullPath` all go through `find`, which keeps its results, including misses, in
 * `found_` until the folders change or `forgetFoundPaths` is called. `guard_` protects the
 * folders, this cache, the watcher and the writable path. `write` uses none of them: it takes a
 * path as it is and has its own lock.
 */
#include "engine/files/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>

#include "engine/core/log.h"

namespace engine {
namespace {

// "data" becomes "data/", so that a name can simply be appended. An empty path stays empty, since
// "/" would be the root folder.
std::string asFolder(std::string path) {
  if (!path.empty() && path.back() != '/') path += '/';
  return path;
}

bool isFile(const std::string& path) {
  std::error_code none;
  return std::filesystem::is_regular_file(path, none);
}

/// Writes the bytes and waits until the disk has stored them (fsync).
bool writeThrough(const std::string& path, std::string_view bytes) {
  FILE* file = std::fopen(path.c_str(), "wbe");
  if (!file) return false;
  // The order matters: `fflush` hands the buffered bytes to the system, and `fsync` can only store
  // what has arrived there.
  const bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0 &&
                       fsync(fileno(file)) == 0;
  // `fclose` comes first in the condition, so that the file is also closed after a failed write.
  return (std::fclose(file) == 0) && written;
}

void syncFolder(const std::filesystem::path& folder) {
  const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor < 0) return;
  fsync(descriptor);
  close(descriptor);
}

}  // namespace

Files& files() {
  static auto* all = new Files;
  return *all;
}

void Files::setSearchPaths(std::vector<std::string> folders) {
  std::lock_guard lock(guard_);
  folders_.clear();
  for (auto& folder : folders) folders_.push_back(asFolder(std::move(folder)));
  found_.clear();
}

std::vector<std::string> Files::getSearchPaths() const {
  std::lock_guard lock(guard_);
  return folders_;
}

// With the folders "mod/" and "base/", "a.png" is tried as "mod/a.png", "base/a.png" and at last
// "a.png" in the working directory. Absolute paths skip the folders, the cache and the watcher.
std::string Files::find(std::string_view name) const {
  if (name.empty()) return {};
  std::string path(name);
  if (name.front() == '/') return isFile(path) ? path : std::string();
  std::lock_guard lock(guard_);
  if (auto known = found_.find(name); known != found_.end()) return known->second;
  tellWatcher(name);
  for (const auto& folder : folders_)
    if (isFile(folder + path)) return found_.emplace(path, folder + path).first->second;
  return found_.emplace(path, isFile(path) ? path : std::string()).first->second;
}

std::string Files::fullPath(std::string_view name) const {
  std::string path = find(name);
  return path.empty() ? std::string(name) : path;
}

bool Files::exists(std::string_view name) const { return !find(name).empty(); }

std::optional<std::string> Files::read(std::string_view name) const {
  const std::string path = find(name);
  {
    // `find` tells the watcher nothing about cached names or absolute paths, so a read is reported
    // here as well.
    std::lock_guard lock(guard_);
    tellWatcher(name);
  }
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (path.empty() || !file) return std::nullopt;
  // The file was opened at its end, so the position is its size.
  std::string bytes(static_cast<size_t>(file.tellg()), '\0');
  file.seekg(0);
  if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) return std::nullopt;
  return bytes;
}

std::string Files::besideFile(std::string_view file, std::string_view name) {
  const size_t slash = file.rfind('/');
  return std::string(slash == file.npos ? "" : file.substr(0, slash + 1)) + std::string(name);
}

bool Files::write(const std::string& path, std::string_view bytes) {
  static std::mutex oneAtATime;  // two threads must not use the same temporary file
  std::lock_guard lock(oneAtATime);
  // Made absolute first, because a bare name such as "save.json" has no parent folder.
  const auto folder = std::filesystem::absolute(path).parent_path();
  std::error_code none;
  std::filesystem::create_directories(folder, none);
  // The new file lies beside the old one, since a rename can't cross file systems. It is stored
  // before the rename, so the final name doesn't come to point at incomplete bytes.
  const std::string fresh = path + ".new";
  if (!writeThrough(fresh, bytes) || std::rename(fresh.c_str(), path.c_str()) != 0) {
    logError("can't write " + path + ": " + std::strerror(errno));
    std::remove(fresh.c_str());
    return false;
  }
  syncFolder(folder);  // the rename must be stored, too
  return true;
}

void Files::setWatcher(std::function<void(std::string_view)> watcher) {
  std::lock_guard lock(guard_);
  watcher_ = std::move(watcher);
}

// The caller holds `guard_`, which can't be locked twice, so a watcher must not call methods that
// lock it.
void Files::tellWatcher(std::string_view name) const {
  if (watcher_) watcher_(name);
}

void Files::forgetFoundPaths() {
  std::lock_guard lock(guard_);
  found_.clear();
}

std::string Files::getWritablePath() const {
  std::lock_guard lock(guard_);
  return writable_;
}

void Files::setWritablePath(std::string folder) {
  std::lock_guard lock(guard_);
  writable_ = asFolder(std::move(folder));
}

}  // namespace engine
