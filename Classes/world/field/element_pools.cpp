/*
 * Changes the lists of a fight at once or through a queue. Queued changes hold references, so
 * their elements stay alive until they are applied.
 */
#include "Classes/world/field/element_pools.h"

#include "engine/core/lists.h"

void QZGameElementPoolCluster::addElementToPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later) {
  later ? changes_.push_back({type, element, true}) : change({type, element, true});
}

void QZGameElementPoolCluster::removeElementFromPool(GAME_ELEMENT_POOL_TYPE type, QZMovableObj* element, bool later) {
  later ? changes_.push_back({type, element, false}) : change({type, element, false});
}

void QZGameElementPoolCluster::change(const Change& change) {
  Pool& pool = pools_[change.type];
  if (!change.enters)
    removeFrom(pool, change.element);
  else if (std::find(pool.begin(), pool.end(), change.element) == pool.end())
    pool.push_back(change.element);
}

void QZGameElementPoolCluster::applyChanges() {
  // The order counts: an element added and then removed in one frame ends up outside the list.
  for (const Change& next : changes_) change(next);
  changes_.clear();
}

void QZGameElementPoolCluster::releaseAllPools() {
  // Brings queued elements into the lists, so that they are cleaned up too.
  applyChanges();
  for (Pool& pool : pools_)
    for (const auto& element : std::exchange(pool, {})) element->cleanup();
  for (const Change& last : std::exchange(changes_, {}))  // elements that these cleanups have added
    if (last.enters) last.element->cleanup();
  changes_.clear();
}
