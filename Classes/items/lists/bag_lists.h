#pragma once
#include "Classes/items/lists/item_data_source_cache.h"

// What of the player's items somebody may want to choose from. The lists that boards page through have numbers:
//   QZItemDataSourceCache::sharedCache()->dataSourceForKey(0)   // all that lies in the bag

using ItemList = QZItemDataSource::Items;

/// Those that boards ask for by name.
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
/// What the hero can wear there: first what he has, then what there is besides.
int listToWear(int equipType);
/// All that there are of its type, in the handbook; -1 for what isn't in there.
int listInHandbook(const QZItem& item);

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
