#pragma once
#include <string>
#include <vector>

#include "Classes/account/data_version.h"

enum UPDATE_DEMAND : int { UPDATE_DATA, UPDATE_RESOURCE, UPDATE_APP };

/// Downloaded packages, whose files replace those of the app. Each package has a folder of its own, and the newest one
/// comes first. Folders never change, so a crash during an update can't damage older packages.
class InstalledPackages {
 public:
  /// Returns the folder that contains all packages. Ends in "/".
  static std::string getFolder();

  /// Finds the installed packages, and adds them to the game's search paths. Deletes packages that a newer app already
  /// contains.
  void load();
  /// Installs a package by moving its unpacked folder. Returns false if that fails.
  bool add(UPDATE_DEMAND kind, const DATA_VERSION& version, const std::string& unpacked);
  DATA_VERSION getVersion(UPDATE_DEMAND kind) const;
  /// Deletes all packages, because the game can't use them, and never installs them again. Returns false if there are
  /// none.
  bool refuseAll();
  bool isRefused(UPDATE_DEMAND kind, const DATA_VERSION& version) const;

 private:
  struct Package {
    UPDATE_DEMAND kind;
    DATA_VERSION version;
    std::string name() const;
  };
  void updateSearchPaths() const;

  std::vector<Package> packages_;  // oldest first
};
