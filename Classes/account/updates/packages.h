#pragma once
#include <string>
#include <vector>

#include "Classes/account/data_version.h"

enum UPDATE_DEMAND : int { UPDATE_DATA, UPDATE_RESOURCE, UPDATE_APP };

/// What has been loaded over the files that came with the app: a folder for each package, of which the newest counts
/// first. None is ever changed, so a crash leaves the packages before it whole.
class InstalledPackages {
 public:
  /// Where they lie; ends in "/".
  static std::string getFolder();

  /// Drops what is gone, and what a newer app brings along itself; the game's files are looked for in the rest.
  void load();
  /// Takes an unpacked folder in. False when it can't be moved.
  bool add(UPDATE_DEMAND kind, const DATA_VERSION& version, const std::string& unpacked);
  DATA_VERSION getVersion(UPDATE_DEMAND kind) const;
  /// The game can't play with them: they go, and are refused from now on. False when there are none.
  bool refuseAll();
  bool isRefused(UPDATE_DEMAND kind, const DATA_VERSION& version) const;

 private:
  struct Package {
    UPDATE_DEMAND kind;
    DATA_VERSION version;
    std::string name() const;
  };
  void lookThere() const;

  std::vector<Package> packages_;  // oldest first
};
