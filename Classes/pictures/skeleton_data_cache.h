#pragma once
#include <map>
#include <string>

#include "Classes/lib/game.h"
#include "engine/figures/skeleton_data.h"

/// Skeletons by their file, read once for all who move them.
class QZSkeletonDataCache {
 public:
  static QZSkeletonDataCache* sharedCache();

  SkeletonData* getData(const std::string& jsonPath, std::string_view atlasPath);  ///< null when it can't be read
  void removeUnusedData();

 private:
  std::map<std::string, Ref<SkeletonData>> data_;
};

/// For scenes that go.
void removeUnusedSkeletonData();
