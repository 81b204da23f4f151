#include "engine/files/files.h"

#include <filesystem>
#include <fstream>

namespace engine {
namespace {

std::string asFolder(std::string path) {
  if (!path.empty() && path.back() != '/') path += '/';
  return path;
}

bool isFile(const std::string& path) {
  std::error_code none;
  return std::filesystem::is_regular_file(path, none);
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

std::string Files::find(std::string_view name) const {
  if (name.empty()) return {};
  std::string path(name);
  if (name.front() == '/') return isFile(path) ? path : std::string();
  std::lock_guard lock(guard_);
  if (auto known = found_.find(name); known != found_.end()) return known->second;
  for (const auto& folder : folders_)
    if (isFile(folder + path)) return found_.emplace(path, folder + path).first->second;
  return isFile(path) ? path : std::string();
}

std::string Files::fullPath(std::string_view name) const {
  std::string path = find(name);
  return path.empty() ? std::string(name) : path;
}

bool Files::exists(std::string_view name) const { return !find(name).empty(); }

std::optional<std::string> Files::read(std::string_view name) const {
  const std::string path = find(name);
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (path.empty() || !file) return std::nullopt;
  std::string bytes(static_cast<size_t>(file.tellg()), '\0');
  file.seekg(0);
  if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) return std::nullopt;
  return bytes;
}

std::string Files::besideFile(std::string_view file, std::string_view name) {
  const size_t slash = file.rfind('/');
  return std::string(slash == file.npos ? "" : file.substr(0, slash + 1)) + std::string(name);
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
