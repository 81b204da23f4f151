/*
 * Decides what happens when the player uses an item, with actions stored by the item's id or by
 * the use type of its record. The `uses` array fills both maps through the constructor of ItemUse
 * during static initialization. Later, Bag::useItemInBag gets the action from find and runs it.
 * The action sets the message and reports by its Result whether one item is used up; the removal
 * then follows in useItemInBag.
 */
#include "Classes/items/bag/item_use.h"

#include <map>
#include <stdexcept>

#include "Classes/account/hero_stats.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/item_ids.h"

namespace {

using Result = ItemUse::Result;
using G = QZGlobalManager;

enum By { id, useType };
std::map<int, ItemUse::Entry>& entries(By key) {
  // Being local, the maps are created at the first call, so ItemUse objects in other files can
  // register whichever file is initialized first. Separate maps keep an id and a use type with the
  // same number apart.
  static std::map<int, ItemUse::Entry> all[2];
  return all[key];
}

int gainOf(const QZItem* item) { return static_cast<int>(item->getItemData()->gainable_amount); }
float durationOf(const QZItem* item) { return static_cast<float>(item->getItemData()->effect_duration); }
bool isInBattle() { return game().getState() == G::STATE_BATTLE; }

/// Returns the entry of a pill that multiplies the experience from enemies for a while.
ItemUse::Entry moreExperience(int id, const char* done) {
  return {.id = id, .use = [done](QZItem* item, int, std::string& message) {
            // The refusal is written first and replaced on success, a pattern that several actions
            // here share.
            message = "你已经使用了经验丹了，不可再次使用。 ";
            // Any factor other than 1 blocks the pill, even a stronger one: while the experience
            // is doubled, a triple pill is refused and stays in the bag.
            if (playerHero().getExpMultiple() != 1) return Result::refused;
            playerHero().setExpMultipleTime(durationOf(item));
            playerHero().setExpMultiple(gainOf(item));
            message = done;
            return Result::spent;
          }};
}

/// Returns the entry of a pack with a currency.
ItemUse::Entry coins(int useType, int currency, const char* unit) {
  return {.useType = useType, .use = [currency, unit](QZItem* item, int, std::string& message) {
            // If the currency can't be added, the pack isn't used up and the message stays empty.
            if (!bag().addCurrency(currency, gainOf(item))) return Result::refused;
            message = "获得" + std::to_string(gainOf(item)) + unit;
            return Result::spent;
          }};
}

/// Returns the entry of a stone that once led to a floor of the tower, and no longer does.
ItemUse::Entry oldStone(int id) {
  return {.id = id, .use = [](QZItem*, int, std::string& message) {
            message = "塔之世界传送石已经无法使用了哦，亲 ";
            return Result::kept;
          }};
}

Result useEssence(QZItem* item, int, std::string& message) {
  message = "你已经使用了精华了，不可再次使用。 ";
  // An id other than 0 marks an effect that is still set, so a second essence can't overwrite it.
  if (playerHero().getSpecialEffectItemID()) return Result::refused;
  playerHero().setSpecialEffectItemID(item->getDataID());
  playerHero().setSpecialEffectDuration(durationOf(item));
  message = "成功使用武力精华·昆仑。 ";
  return Result::spent;
}

Result openGiftPacks(QZItem* item, int amount, std::string& message) {
  message = "关卡中危机四伏，难以开启礼包。";
  if (game().isInGameScene()) return Result::refused;
  message.clear();
  // The request is capped at the stack: 10 from a stack of 4 opens 4. The result is `kept`, so
  // that useItemInBag doesn't remove a pack on top of what the manager does.
  QZBagManager::sharedManager()->openGiftPacks(item->getIdentify(),
                                               std::min(amount, static_cast<int>(item->getAmount())));
  return Result::kept;
}

Result drinkExperience(QZItem* item, int, std::string& message) {
  message = "当前人物等级已达到上限!";
  // At the highest level the experience would be lost, so the item is kept.
  if (playerHero().isExpFull()) return Result::kept;
  // Has to be read before the experience is added, since only the comparison shows whether the
  // message should name a new level.
  const int before = playerHero().getLevel();
  playerHero().increaseEXP(gainOf(item));
  const int level = playerHero().getLevel();
  message = "成功使用了" + item->getName() + (level > before ? "，升到" + std::to_string(level) + "级！" : "。");
  return Result::spent;
}

Result showPopularity(QZItem*, int, std::string&) {
  game().showGameTip("人气道具请到好友面板中使用");
  return Result::kept;
}

Result renameRole(QZItem* card, int, std::string& message) {
  message = "关卡中不允许使用改名道具";
  if (isInBattle()) return Result::refused;
  message.clear();
  // The card is only handed to the observers of this event here, so it must not be used up yet.
  post(QZ_EVENT_CHANGENAME_CALLBACK, card);
  return Result::kept;
}

constexpr int kDoubleExp = 503003, kTripleExp = 503004, kQuadrupleExp = 503090, kEssence = 503091;
constexpr int kStoneToFloor2 = 503007, kStoneToFloor3 = 503008, kStoneToFloor4 = 503009;

const ItemUse uses[] = {
    ItemUse(moreExperience(kDoubleExp, "成功使用双倍经验丹。 ")),
    ItemUse(moreExperience(kTripleExp, "成功使用三倍经验丹。 ")),
    ItemUse(moreExperience(kQuadrupleExp, "成功使用四倍经验丹。 ")),
    ItemUse({.id = kEssence, .use = useEssence}),
    ItemUse(oldStone(kStoneToFloor2)),
    ItemUse(oldStone(kStoneToFloor3)),
    ItemUse(oldStone(kStoneToFloor4)),
    ItemUse({.id = ID_GIFT_PACK_, .use = openGiftPacks}),
    ItemUse({.id = ID_ROLE_RENAME_ITEM_, .use = renameRole}),
    ItemUse(coins(1, ID_REWARD_SPIRIT_, "灵魂 ")),
    ItemUse(coins(2, ID_REWARD_AURA_, "仙气 ")),
    ItemUse(coins(3, ID_EXPLOITS_, "战功 ")),
    ItemUse(coins(4, ID_GHOST_COIN_, "仙魂币")),
    ItemUse({.useType = 5, .use = showPopularity}),
    ItemUse({.useType = 6, .use = drinkExperience}),
};

}  // namespace

ItemUse::ItemUse(Entry entry) {
  const int key = entry.id ? entry.id : entry.useType;
  // An entry with an id goes to the map of ids even if it also has a use type. emplace never
  // replaces an entry, so a duplicate number throws instead of silently hiding one action.
  if (!entries(entry.id ? id : useType).emplace(key, std::move(entry)).second)
    throw std::logic_error("two uses of items have the number " + std::to_string(key));
}

const ItemUse::Entry* ItemUse::find(const QZItem& item) {
  const Entry* own = findAt(entries(id), item.getDataID());
  // The entry for the id wins. An item without a record has no use type, so the search ends here
  // for it.
  if (own || !item.getItemData()) return own;
  return findAt(entries(useType), static_cast<int>(item.getItemData()->use_type));
}

bool Bag::useItemInBag(QZItem* item, std::string* message, int amount) {
  if (std::find(items_.begin(), items_.end(), item) == items_.end()) return false;
  // Keeps the item alive if the action or the removal takes the last one out of the bag.
  const Ref<QZItem> held = item;
  std::string text;
  Result result = Result::refused;
  if (const ItemUse::Entry* row = ItemUse::find(*item))
    result = row->use(item, amount, text);
  else
    text = "当前道具功能开发中，敬请期待 ";
  // Exactly one item goes, whatever `amount` says; an action that handles several has to see to
  // them itself and return `kept`.
  if (result == Result::spent) removeItemFromBag(item, 1);
  if (message) *message = text;
  return result != Result::refused;
}
