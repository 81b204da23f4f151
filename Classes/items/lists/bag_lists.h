#pragma once
#include "Classes/items/lists/item_data_source_cache.h"

// Lists of the player's items for boards. Those that boards show in pages have numbers:
//   QZItemDataSourceCache::sharedCache()->dataSourceForKey(0)   // all items in the bag

using ItemList = QZItemDataSource::Items;

/// Lists with a name.
enum BagList : int {
  LIST_MAGIC_WEAPONS = 23,
  LIST_FORGE_STONES = 25,
  LIST_ENHANCE_STONES,
  LIST_COLORED_GLAZE,
  LIST_FORGE_STONES_BUT_DODGE,
  LIST_ENHANCEABLE,
  LIST_DECOMPOSABLE = 31,
  LIST_AURA_BALLS = 33,
  LIST_WITH_AURA_HOLES
};
/// Returns the number of the list with gear for this slot: the player's own first, then the handbook's entries.
int listToWear(int equipType);
/// Returns the number of the handbook's list with gear of the same type, or -1 if there is none. Only for gear.
int listInHandbook(const QZItem& item);

ItemList getKarmaEquips(int type, int taoism);
ItemList getPetEquipItemsByType(int type);
ItemList getNewPetFeedItems();  ///< one of each, including those that the player doesn't have

// --- Raising degrees
ItemList getDegreeRaisableItems();
ItemList getAbleSwallowedItems();  ///< materials that give experience
ItemList getEquipsForCrossDisaster();
ItemList getMaterialsForCrossDisaster();

// --- Raising grades
ItemList generateExtractableItems();
ItemList generateExtractItems(QZItem* target);  ///< items that can be used up to raise the target's grade
