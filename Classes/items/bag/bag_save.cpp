// Saving and loading of the bag, also for other players.
#include <json/value.h>

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"

namespace {

// Looks the bag up at each call, so the functions in the table below never hold on to one that was
// purged.
QZBagManager& theBag() { return *QZBagManager::sharedManager(); }

// `prayequips` finds its items by id and `itemlimit` replaces items of the bag, so both need `bag`
// to be read first, as their `order` says. `equips` and `removedequips` are only written.
const RoleMember members[] = {
    RoleMember({.key = "bag",
                .order = 30,
                .flag = SavedGame::SAVE_BAG,
                .must = Json::objectValue,
                .example = R"({"item": []})",
                .read = [](const Json::Value& json) { return theBag().deserializeFromJsonValue(json); },
                .write = [] { return theBag().serializedJsonValue(); },
                .saved =
                    [] {
                      theBag().clearImportantItemAddedFlag();
                      // `removedequips` is written from this list, so it may be cleared only once
                      // the save is done.
                      theBag().clearRemovedCriticalEquipsList();
                    }}),
    RoleMember({.key = "prayequips",
                .order = 31,
                .beside = true,
                .read = [](const Json::Value& json) { return theBag().deserializeEquipsPrayPlusFromJsonValue(json); }}),
    RoleMember({.key = "itemlimit",
                .order = 32,
                .beside = true,
                .read = [](const Json::Value& json) { return theBag().replaceLimitedItemsFromJson(json); },
                .renewed = true}),
    RoleMember({.key = "equips",
                .flag = SavedGame::SAVE_BAG,
                .beside = true,
                .write = [] { return theBag().serializeEquipedItemJsonValue(); }}),
    RoleMember({.key = "removedequips",
                .flag = SavedGame::SAVE_BAG,
                .beside = true,
                .write = [] { return theBag().serializedRemovedCriticalEquipsJsonValue(); }}),
};

/// Reads a number that old saves may lack.
unsigned amountOf(const Json::Value& json, const char* key) { return numberFromJson<unsigned>(json, key).value_or(0); }

// Limits the size to 72..2400: a missing number gives 72, 96 stays 96, and 5000 becomes 2400.
unsigned cellsOf(const Json::Value& json) {
  constexpr int kMax = 100 * BAG_SIZE_PER_PAGE_;  // far more than players buy
  return static_cast<unsigned>(std::clamp<int>(numberFromJson(json, "bagsize").value_or(0), DEF_BAG_SIZE_, kMax));
}

}  // namespace

// --- Writing

Json::Value QZBagManager::serializedJsonValue() const {
  // Starts with the unknown data, so that the known fields set below take precedence.
  Json::Value json = others_;
  json["bagsize"] = getBagSize();
  json["maxglobalitemid"] = getNextGlobalItemID();
  json["spiritcount"] = Json::Int64(getSpirit());
  json["auracount"] = Json::Int64(getAura());
  json["exploitscount"] = Json::Int64(getExploits());
  json["ghostcoincount"] = Json::Int64(getGhostCoin());
  json["fashionvisible"] = fashionVisible_;
  json["bag_version"] = getBagVersion();
  json["item"] = Json::arrayValue;  // an empty bag has this list, too: data without the list counts as damaged
  // Worn gear goes into the same lists as the rest. Unlike `item`, the list `itemlimit` exists
  // only if some item has a time limit.
  for (const auto& item : getOwnedItems())
    json[item->getExpireTime() ? "itemlimit" : "item"].append(item->serializedJsonValue());
  // Entries that came from `itemlimit` end up in `item`, too. The next load tries to read them
  // again.
  for (const Json::Value& item : unread_) json["item"].append(item);
  return json;
}

// Writes just the two fields that deserializeEquipedItemForSimpleDisplay reads.
Json::Value QZBagManager::serializeEquipedItemJsonValue() const {
  Json::Value json(Json::arrayValue);
  for (const auto& item : worn_) {
    Json::Value& one = json.append({});
    one["dataid"] = item->getData()->id.raw();
    one["enhance"] = valueOr(item->getAttribute(ENHANCEMENT));
  }
  return json;
}

Json::Value QZBagManager::serializedRemovedCriticalEquipsJsonValue() const {
  Json::Value json(Json::arrayValue);
  for (const unsigned id : removedCritical_) json.append(id);
  return json;
}

// --- Reading

bool QZBagManager::isValidData(const Json::Value& json) const {
  if (json.isArray()) return json.empty();  // a role that never had a bag
  const auto isNumber = [&](const char* key) { return numberFromJson<unsigned>(json, key).has_value(); };
  constexpr const char* kCurrencies[] = {"spiritcount", "auracount", "exploitscount", "ghostcoincount"};
  // `maxglobalitemid` only has to exist, as the reader has a default for it. Currencies other than
  // spirit may be missing, but one that is present must be a number.
  return json.isObject() && isNumber("bagsize") && json.isMember("maxglobalitemid") && json.isMember("spiritcount") &&
         std::all_of(std::begin(kCurrencies), std::end(kCurrencies),
                     [&](const char* key) { return !json.isMember(key) || isNumber(key); });
}

// Checks the data before changing anything, so after `false` the bag is as it was. The empty array
// of a role without a bag also changes nothing, but counts as success.
bool QZBagManager::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  if (json.empty()) return true;
  // Must come before numberItems, which gives out new ids.
  nextItemId_ = numberFromJson<unsigned>(json, "maxglobalitemid").value_or(FIRST_GLOBAL_ITEM_ID);
  // `read` adds to these lists, so without clearing them a second load would mix two bags.
  items_.clear();
  worn_.clear();
  unread_.clear();
  read(json["itemlimit"]);
  read(json["item"]);
  numberItems();

  others_ = json;  // keeps what only newer versions of the game know
  for (const char* known : {"bagsize", "maxglobalitemid", "spiritcount", "auracount", "exploitscount", "ghostcoincount",
                            "fashionvisible", "bag_version", "item", "itemlimit"})
    others_.removeMember(known);

  size_ = cellsOf(json);
  if (saves().isReadingSaveOf("0.9.38") && size_ != DEF_BAG_SIZE_) {
    // A save of this version goes back to 72 cells. Items beyond that stay, since a bag may hold
    // more than its cells. -1 sets all bits of the save flags.
    size_ = DEF_BAG_SIZE_;
    saves().setSaveFlagCluster(-1);
  }
  // A missing currency becomes 0 instead of keeping the amount from before the load.
  setSpirit(amountOf(json, "spiritcount"));
  setAura(amountOf(json, "auracount"));
  setExploits(amountOf(json, "exploitscount"));
  setGhostCoin(amountOf(json, "ghostcoincount"));
  fashionVisible_ = numberFromJson(json, "fashionvisible").value_or(1) != 0;
  if (const auto version = numberFromJson(json, "bag_version")) setBagVersion(*version);
  listsChanged();
  // Runs after the lists are complete; otherwise it could miss a core the player owns and give a
  // second one.
  giveArtifactCore();
  checkTimeLimitedItems();
  verifyExpiredItems();
  return true;
}

// Adds saved items to items_, never to worn_. Entries that can't be read go to unread_, so that
// saving doesn't lose them.
void QZBagManager::read(const Json::Value& list, bool toFront) {
  const auto keep = [this](const Json::Value& entry) {
    logError("bag: an item can't be read: " + jsonText(entry));
    unread_.push_back(entry);
  };
  // A missing list is fine; anything else that isn't an array is kept whole as one unread entry.
  if (!list.isArray()) return list.isNull() ? void() : keep(list);
  for (const Json::Value& entry : list) {
    const Ref<QZItem> item = createItemByJson(entry);
    if (!item) {
      keep(entry);
      continue;
    }
    item->setAmount(std::max(item->getAmount(), 1u));
    // Removes duplicates of items with a time limit: the copy that lasts longest is kept. Other items with the same id
    // are all kept.
    const QZItem* twin = item->getItemID() ? getItemByGlobalID(item->getItemID()) : nullptr;
    if (twin && twin->getData() == item->getData() && twin->getExpireTime() && item->getExpireTime()) {
      // Of copies ending at 100 and 200, the one with 200 takes the place in the list; on a tie
      // the first stays. The search relies on the twin being in items_: both callers remove items
      // with a time limit from worn_ before reading.
      if (item->getExpireTime() > twin->getExpireTime()) *std::find(items_.begin(), items_.end(), twin) = item;
      continue;
    }
    // 0 means no id yet; numberItems gives one after the whole list was read.
    if (!isIdFree(*item)) item->setItemID(0);
    // At the front, each item goes before the previous one, so a, b is added as b, a.
    items_.insert(toFront ? items_.begin() : items_.end(), item);
  }
}

/// Gives ids to items without one. Called after all have been read, since a later item may have the next id.
void QZBagManager::numberItems() {
  for (const auto& item : items_) item->generateItemIDIfNecessary();
}

void QZBagManager::giveArtifactCore() {
  const Items owned = getOwnedItems();
  const bool hasOne = std::any_of(owned.begin(), owned.end(), [](const auto& item) {
    const auto* piece = dynamic_cast<const QZEquipItem*>(item.get());
    return piece && piece->getEquipType() == QZEquipItem::ARTIFACT_CORE;
  });
  // Cores in the bag count as well as a worn one.
  if (!Provider<HeroStats>::get() || hasOne) return;  // the player may have taken it off
  auto* core = dynamic_cast<QZEquipItem*>(createItemByID(ID_DEFAULT_ARTIFACT_CORE_));
  // Added even to a full bag. The cast gives null if the record can't be created or isn't gear,
  // and then nothing happens.
  if (core && addItemToBagForcely(core, true)) equipItem(core, false);
}

// Null means no news and keeps the items, whereas an empty array removes all that have a time
// limit.
bool QZBagManager::replaceLimitedItemsFromJson(const Json::Value& json) {
  if (!json.isArray()) return json.isNull();
  for (Items* list : {&items_, &worn_}) std::erase_if(*list, [](const auto& item) { return item->getExpireTime(); });
  // Unread entries with a time limit go, too, or the next save would write the old ones back.
  std::erase_if(unread_, [](const Json::Value& entry) { return entry.isObject() && entry.isMember(EXPIRE_TIME); });
  read(json, true);
  numberItems();
  listsChanged();
  return true;
}

bool QZBagManager::deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers) {
  if (!prayers.isArray()) return false;
  for (const Json::Value& prayer : prayers) {
    // Prayers without a readable id, or whose item isn't gear the player has, are skipped.
    const auto id = numberFromJson<unsigned>(prayer, "globalitemid");
    auto* item = id ? dynamic_cast<QZEquipItem*>(getItemByGlobalID(*id)) : nullptr;
    if (item) item->deserializeParyPlusFromJsonValue(prayer);
  }
  if (!prayers.empty()) listsChanged();
  return true;
}

// Creates a separate object that isn't added to the bag. Returns null if the id is missing or
// doesn't give a piece of gear; a missing enhancement counts as 0.
QZEquipItem* QZBagManager::deserializeEquipedItemForSimpleDisplay(const Json::Value& json) {
  const auto id = numberFromJson(json, "dataid");
  auto* item = id ? dynamic_cast<QZEquipItem*>(createItemByID(*id)) : nullptr;
  if (item)
    item->getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(numberFromJson(json, "enhance").value_or(0)));
  return item;
}
