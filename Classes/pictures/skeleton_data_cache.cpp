/*
 * Keeps one shared copy of each loaded skeleton, found by the path of its JSON file.
 */
#include "Classes/pictures/skeleton_data_cache.h"

#include "engine/stage/director.h"

QZSkeletonDataCache* QZSkeletonDataCache::sharedCache() {
  static auto* cache = new QZSkeletonDataCache;
  return cache;
}

SkeletonData* QZSkeletonDataCache::getData(const std::string& jsonPath, std::string_view atlasPath) {
  if (auto at = data_.find(jsonPath); at != data_.end()) return at->second;
  SkeletonData* data = SkeletonData::create(jsonPath, atlasPath, 1 / director().getContentScaleFactor());
  // A failed load isn't stored, so the next call tries again.
  if (data) data_.emplace(jsonPath, data);
  return data;
}

void QZSkeletonDataCache::removeUnusedData() {
  // One holder means that only this map still has the data.
  std::erase_if(data_, [](const auto& entry) { return entry.second->holders() == 1; });
}

void removeUnusedSkeletonData() { QZSkeletonDataCache::sharedCache()->removeUnusedData(); }
