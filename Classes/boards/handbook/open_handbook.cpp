// From a piece of equipment to the handbook: all there are of its type.
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/item_data_source_cache.h"

namespace {

/// In bag_lists.cpp; -1 for what the handbook doesn't have.
int listFor(const QZItem& item) {
  if (const auto* worn = dynamic_cast<const QZEquipItem*>(&item)) {
    const int type = worn->getEquipType(), karma = type - QZEquipItem::KARMA_FIRST;
    return type < QZEquipItem::KARMA_FIRST ? 8 + type : type <= QZEquipItem::KARMA_LAST ? 82 + karma : -1;
  }
  const auto* petEquip = dynamic_cast<const QZPetEquipData*>(item.getData());
  return petEquip ? 51 + petEquip->equip_type : -1;
}

const ItemAction entered{QZItemInfoLayer::BUTTON_ORIGIN, [](QZItem* item, Node& board) {
                           chooseItem(board, QZItemDataSourceCache::sharedCache()->dataSourceForKey(listFor(*item)),
                                      {.none = "该类型道具无图鉴"});
                         }};

}  // namespace
