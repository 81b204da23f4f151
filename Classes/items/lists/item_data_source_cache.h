#pragma once
#include <map>
#include <set>

#include "Classes/items/lists/item_data_source.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/shared_manager.h"

/// Knows what belongs into each list. The bag's lists are rows in bag_lists.cpp.
class QZItemDataSourceCacheDelegate {
 public:
  virtual ~QZItemDataSourceCacheDelegate() = default;
  /// Fills `existing` anew, or another one when it is null. Null: there is no such list.
  virtual QZItemDataSource* requiredDataSoruceForKey(int key, QZItemDataSource* existing) = 0;
};

/// The lists that boards show, by number. A change only marks them; they are built when a board asks.
class QZItemDataSourceCache final : public Object, public SharedManager<QZItemDataSourceCache> {
 public:
  static QZItemDataSourceCache* sharedCache() { return sharedManager(); }
  static void purgeSharedCache() { purgeSharedManager(); }
  void init() {}

  /// Once a list is dirty it is built for everybody who asks: whoever shows it may change its items' amounts.
  QZItemDataSource* dataSourceForKey(int key);
  /// For managers that make a list of their own. Who shows the old one may go on holding it.
  void setDataSourceWithKey(int key, QZItemDataSource* source);

  void markDataSourceAsDirty(int key);  ///< and those that depend on it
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
