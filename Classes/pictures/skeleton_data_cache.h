#pragma once
#include <map>
#include <string>

#include "Classes/lib/game.h"
#include "engine/figures/skeleton_data.h"

/// Loads skeletons. All nodes with the same file share its data.
class QZSkeletonDataCache {
 public:
  static QZSkeletonDataCache* sharedCache();

  SkeletonData* getData(const std::string& jsonPath, std::string_view atlasPath);  ///< null if it can't be read
  void removeUnusedData();

 private:
  std::map<std::string, Ref<SkeletonData>> data_;
};

/// Call this after a scene has loaded. Before, it would also remove skeletons that the scene is about to use.
void removeUnusedSkeletonData();
