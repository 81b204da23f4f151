#pragma once
#include "Classes/items/lists/item_data_source_cache.h"

// What of the player's items somebody may want to choose from. The lists that boards page through have numbers:
//   QZItemDataSourceCache::sharedCache()->dataSourceForKey(0)   // all that lies in the bag

using ItemList = QZItemDataSource::Items;

ItemList getKarmaEquips(int type, int taoism);
ItemList getPetEquipItemsByType(int type);
ItemList getNewPetFeedItems();  ///< one of each, also of those that he has none of

// --- Raising degrees
ItemList getDegreeRaisableItems();
ItemList getAbleSwallowedItems();  ///< for their experience
ItemList getEquipsForCrossDisaster();
ItemList getMaterialsForCrossDisaster();

// --- Raising grades
ItemList generateExtractableItems();
ItemList generateExtractItems(QZItem* target);  ///< what can be given up for it
