// Opens the handbook from a piece of gear, with all pieces of its type.
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/items/lists/bag_lists.h"

namespace {

const ItemAction registration{
    QZItemInfoLayer::BUTTON_ORIGIN, [](QZItem* item, Node& board) {
      chooseItem(board, QZItemDataSourceCache::sharedCache()->dataSourceForKey(listInHandbook(*item)),
                 {.none = "该类型道具无图鉴"});
    }};

}  // namespace
