/*
 * Keeps track of downloaded data and resource packages, each in its own folder, and puts those
 * folders before the app's own in the search paths. The list lives in a setting as words like
 * "data-1.0.1", which load parses into packages_ and add writes back. Since packages_ is ordered
 * from oldest to newest, updateSearchPaths walks it backwards. It must run after each change of
 * packages_, or files would be looked up in the wrong folders.
 */
#include "Classes/account/updates/packages.h"

#include <algorithm>
#include <filesystem>
#include <iterator>
#include <sstream>

#include "Classes/lib/app_config.h"
#include "Classes/lib/shell/app.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"

using namespace engine;

namespace {

constexpr std::string_view kSetting = "UpdatePackages";   // installed packages: "data-1.0.1 resource-1.0.3"
constexpr std::string_view kRefused = "RefusedPackages";  // packages that are never installed again
// Indexed by UPDATE_DEMAND. UPDATE_APP has no entry, so it must not reach shipped() or
// Package::name().
constexpr const char* kKinds[] = {"data", "resource"};

/// Returns the version of the files that came with the app.
DATA_VERSION shipped(UPDATE_DEMAND kind) {
  return DATA_VERSION(appConfig().get(kKinds[kind] + std::string("_version")).c_str());
}

}  // namespace

std::string InstalledPackages::getFolder() {
  const std::string folder = qzJNIGetExternalUpdatePath();
  return folder.ends_with('/') ? folder : folder + "/";
}

std::string InstalledPackages::Package::name() const { return kKinds[kind] + ("-" + version.getText()); }

void InstalledPackages::load() {
  packages_.clear();
  std::istringstream names(settings().getText(kSetting));
  for (std::string name; names >> name;) {
    // In "data-1.0.1" the dash is at 4, and the version starts at 5. Words without a dash are
    // skipped.
    const size_t dash = name.find('-');
    if (dash == name.npos) continue;
    const Package package{name.starts_with("data") ? UPDATE_DATA : UPDATE_RESOURCE, DATA_VERSION(&name[dash + 1])};
    std::error_code none;
    // A package that isn't newer than the app's own files would hide them with older ones, so its
    // folder is deleted.
    if (package.version <= shipped(package.kind))
      std::filesystem::remove_all(getFolder() + name, none);
    else if (std::filesystem::is_directory(getFolder() + name, none))
      packages_.push_back(package);
  }
  updateSearchPaths();
}

bool InstalledPackages::add(UPDATE_DEMAND kind, const DATA_VERSION& version, const std::string& unpacked) {
  const Package package{kind, version};
  std::error_code problem;
  std::filesystem::remove_all(getFolder() + package.name(), problem);  // left by an interrupted update
  // Success clears `problem`, so the check below judges the rename and not the cleanup before it.
  std::filesystem::rename(unpacked, getFolder() + package.name(), problem);
  if (problem) return false;
  packages_.push_back(package);
  std::string names;
  for (const Package& one : packages_) names += one.name() + " ";
  settings().setText(kSetting, names);  // last: from now on, the package is installed
  updateSearchPaths();
  return true;
}

bool InstalledPackages::refuseAll() {
  if (packages_.empty()) return false;
  std::string names = settings().getText(kRefused);
  for (const Package& one : packages_) {
    logError("update " + one.name() + " is damaged; it is dropped");
    names += one.name() + " ";
  }
  // Both settings change before the folders are deleted, so the stored list doesn't name folders
  // that are already half gone.
  settings().setText(kRefused, names);
  settings().setText(kSetting, "");
  std::error_code none;
  for (const Package& one : packages_) std::filesystem::remove_all(getFolder() + one.name(), none);
  packages_.clear();
  updateSearchPaths();
  return true;
}

bool InstalledPackages::isRefused(UPDATE_DEMAND kind, const DATA_VERSION& version) const {
  if (kind == UPDATE_APP) return false;
  std::istringstream names(settings().getText(kRefused));
  // Compares whole words, so a refused "data-1.0.1" doesn't block "data-1.0.10".
  return std::count(std::istream_iterator<std::string>(names), {}, Package{kind, version}.name()) > 0;
}

DATA_VERSION InstalledPackages::getVersion(UPDATE_DEMAND kind) const {
  DATA_VERSION newest = shipped(kind);
  for (const Package& package : packages_)
    if (package.kind == kind) newest = std::max(newest, package.version);
  return newest;
}

void InstalledPackages::updateSearchPaths() const {
  std::vector<std::string> folders;
  // With data-1.0.1 and resource-1.0.3 installed in this order, resource-1.0.3 is searched first.
  for (auto package = packages_.rbegin(); package != packages_.rend(); ++package)
    folders.push_back(getFolder() + package->name());
  // Old package paths are dropped and the others keep their order, so repeated calls add no
  // duplicates and deleted packages disappear.
  for (const std::string& folder : files().getSearchPaths())
    if (!folder.starts_with(getFolder())) folders.push_back(folder);
  files().setSearchPaths(folders);
}
