#include "Classes/app/global_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/item_use.h"
#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/random.h"

namespace {

using Result = ItemUse::Result;
using G = QZGlobalManager;

/// Enters a level that the item opens. The item is used up when the level is entered, not here.
Result teleport(QZItem* item, int, std::string& message) {
  message = "关卡中不允许使用传送道具";
  if (game().getState() == G::STATE_BATTLE) return Result::refused;
  const auto& places = item->getItemData()->enter_level_id;
  message = "使用的道具数据错误";
  if (places.empty()) return Result::refused;
  message.clear();
  levels().setHoldedEnterKey(item);
  levels().enterLevel(anyOf(places), 1, ENTER_GO_ON);
  return Result::kept;
}

const ItemUse keys({.useType = 8, .use = teleport});

}  // namespace
