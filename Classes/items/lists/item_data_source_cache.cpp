/*
 * Keeps one list per number and refills it on demand. Marking sets a flag on a list and on those
 * that depend on it, and the next dataSourceForKey passes the list to the delegate. Without a
 * delegate, callers get what is held, which may be dirty or null.
 */
#include "Classes/items/lists/item_data_source_cache.h"

#include "Classes/account/hiring.h"
#include "Classes/lib/game_managers.h"

namespace {
const GameManager registration({.purge = {GameManager::usual, QZItemDataSourceCache::purgeSharedCache}});
}

QZItemDataSource* QZItemDataSourceCache::dataSourceForKey(int key) {
  const auto at = entries_.find(key);
  QZItemDataSource* held = at == entries_.end() ? nullptr : at->second.source;
  auto* delegate = Provider<QZItemDataSourceCacheDelegate>::get();
  const bool isLent = hiring().getIsUsingHireRole();  // hiring a hero doesn't mark the lists as dirty
  if ((held && !held->getIsDirty() && !isLent) || !delegate) return held;
  QZItemDataSource* filled = delegate->requiredDataSoruceForKey(key, held);
  if (filled) setDataSourceWithKey(key, filled);
  // Stays dirty while a hero is hired, so that the first request after the hiring ends refills the
  // list once more.
  if (filled && isLent) filled->setIsDirty(true);
  return filled;
}

void QZItemDataSourceCache::setDataSourceWithKey(int key, QZItemDataSource* source) {
  source->setTag(key);
  entries_[key].source = source;
}

void QZItemDataSourceCache::markDataSourceAsDirty(int key) {
  std::set<int> seen;
  mark(key, seen);
}

void QZItemDataSourceCache::mark(int key, std::set<int>& seen) {
  const auto at = entries_.find(key);
  // The set ends the recursion when lists depend on each other in a circle, such as 1 to 2 to 3 to
  // 1.
  if (at == entries_.end() || !seen.insert(key).second) return;
  at->second.source->setIsDirty(true);
  for (const int dependent : at->second.dependents) mark(dependent, seen);
}

void QZItemDataSourceCache::markAllAsDirty() {
  for (const auto& [key, entry] : entries_) entry.source->setIsDirty(true);
}

void QZItemDataSourceCache::makeDataSourceDependence(int key, int dependent) {
  const auto at = entries_.find(key), other = entries_.find(dependent);
  if (at == entries_.end() || other == entries_.end() || other->second.dependents.contains(key)) return;
  at->second.dependents.insert(dependent);
}
