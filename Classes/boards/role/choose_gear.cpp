/*
 * Lets the player pick gear for a slot from a list, either directly through chooseGear or from the
 * window of a worn item. The list depends on the slot's type, and the window closes on the event
 * that an item has been equipped, rather than on the tap itself.
 */
#include "Classes/boards/role/choose_gear.h"

#include "Classes/boards/item_window/item_buttons.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/game_events.h"
#include "Classes/ui/layout/ask.h"

namespace {

using E = QZEquipItem;

// The type is an index into the names, so it must be from 0 to 11, and the names must keep the
// order of the types.
std::string noneOf(int type) {
  constexpr const char* kNames[] = {"武器",        "防具",        "饰品",        "法宝",
                                    "时装",        "翅膀",        "业力装备·子", "业力装备·丑",
                                    "业力装备·寅", "业力装备·卯", "业力装备·辰", "业力装备·巳"};
  return std::string("您还未获得任何") + kNames[type] + " ";
}

const ItemAction change{QZItemInfoLayer::BUTTON_CHANGE, [](QZItem* worn, Node& board) {
                          // During a fight, an item that is still cooling down can't be exchanged.
                          if (isCoolingDownInFight(*worn)) return ui::showTip(kWhyNotWhileCoolingDown);
                          // The cast isn't checked: this action must be offered for gear alone.
                          chooseGear(board, static_cast<E*>(worn)->getEquipType());
                        }};

}  // namespace

void chooseGear(Node& board, int type) {
  QZItemDataSource* list = QZItemDataSourceCache::sharedCache()->dataSourceForKey(listToWear(type));
  // There may be no window, and then there is nothing to close.
  if (QZItemsWindow* window = chooseItem(board, list, {.none = noneOf(type)}))
    observe(window, QZ_EVENT_EQUIP_EQUIPED, [window](Object*) { window->close(true); });
}
