#pragma once
#include <map>
#include <set>

#include "Classes/items/lists/item_data_source.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/shared_manager.h"

/// Creates the lists of the cache. Implemented in bag_lists.cpp.
class QZItemDataSourceCacheDelegate {
 public:
  virtual ~QZItemDataSourceCacheDelegate() = default;
  /// Updates `existing`, or returns a new list if it is null. For unknown keys, the list is empty. Returns null for
  /// negative keys.
  virtual QZItemDataSource* requiredDataSoruceForKey(int key, QZItemDataSource* existing) = 0;
};

/// The lists of items for boards, by number. A change only marks them as dirty. They are updated when a board asks for
/// them.
class QZItemDataSourceCache final : public Object, public SharedManager<QZItemDataSourceCache> {
 public:
  static QZItemDataSourceCache* sharedCache() { return sharedManager(); }
  static void purgeSharedCache() { purgeSharedManager(); }
  void init() {}

  /// Returns the list, updated if it is dirty. Boards that keep it call `QZItemDataSource::current` before showing it
  /// again.
  QZItemDataSource* dataSourceForKey(int key);
  /// For managers that create a list themselves. Boards that show the old one may keep it.
  void setDataSourceWithKey(int key, QZItemDataSource* source);

  void markDataSourceAsDirty(int key);  ///< marks dependent lists, too
  void markAllAsDirty();
  void makeDataSourceDependence(int key, int dependent);

 private:
  struct Entry {
    Ref<QZItemDataSource> source;
    std::set<int> dependents;
  };
  void mark(int key, std::set<int>& seen);

  std::map<int, Entry> entries_;
};
