#include "Classes/boards/items/items_watcher.h"

#include "Classes/lib/game_events.h"

bool ItemsWatcher::init(Callback<> look, Changes others) {
  look_ = std::move(look);
  const Changes usual = {QZ_EVENT_ITEM_INFO_CHANGED, QZ_EVENT_ITEM_LIST_CHANGED, QZ_EVENT_ITEM_REMOVED,
                         QZ_EVENT_ITEM_ADDED,        QZ_EVENT_EQUIP_EQUIPED,     QZ_EVENT_EQUIP_UNLOADING};
  for (const Changes& changes : {usual, others})
    for (const auto change : changes) observe(this, change, [this](Object*) { itemsChanged(); });
  return true;
}

/// Sets a flag off stage: a timer there would never fire, and would keep this node alive.
void ItemsWatcher::itemsChanged() {
  changed_ = true;
  if (isRunning()) scheduleOnce(&ItemsWatcher::lookAgain, 0);
}

void ItemsWatcher::onEnter() {
  Node::onEnter();
  if (changed_) itemsChanged();
}

void ItemsWatcher::lookAgain(float) {
  changed_ = false;
  look_();
}
