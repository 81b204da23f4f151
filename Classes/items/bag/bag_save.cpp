// The bag as it is saved with the role, and as others see it.
#include <algorithm>

#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/events.h"
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/bag/bearer.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"

namespace {

QZBagManager& bag() { return *QZBagManager::sharedManager(); }

const RoleMember members[] = {
    RoleMember({.key = "bag",
                .order = 30,
                .flag = SavedGame::SAVE_BAG,
                .read = [](const Json::Value& json) { return bag().deserializeFromJsonValue(json); },
                .write = [] { return bag().serializedJsonValue(); },
                .saved =
                    [] {
                      bag().clearImportantItemAddedFlag();
                      bag().clearRemovedCriticalEquipsList();
                    }}),
    RoleMember({.key = "prayequips",
                .order = 31,
                .beside = true,
                .read = [](const Json::Value& json) { return bag().deserializeEquipsPrayPlusFromJsonValue(json); }}),
    RoleMember({.key = "itemlimit",
                .order = 32,
                .beside = true,
                .read = [](const Json::Value& json) { return bag().replaceLimitedItemsFromJson(json); },
                .renewed = true}),
    RoleMember({.key = "equips",
                .flag = SavedGame::SAVE_BAG,
                .beside = true,
                .write = [] { return bag().serializeEquipedItemJsonValue(); }}),
    RoleMember({.key = "removedequips",
                .flag = SavedGame::SAVE_BAG,
                .beside = true,
                .write = [] { return bag().serializedRemovedCriticalEquipsJsonValue(); }}),
};

constexpr unsigned kNoNumber = 43;

unsigned amountOf(const Json::Value& json, const char* key, unsigned missing) {
  return json.isMember(key) ? static_cast<unsigned>(numberFromJson(json, key).value_or(kNoNumber)) : missing;
}

}  // namespace

// --- Out

Json::Value QZBagManager::serializedJsonValue() const {
  Json::Value json;
  json["bagsize"] = getBagSize();
  json["maxglobalitemid"] = const_cast<QZBagManager*>(this)->getNextGlobalItemID();
  json["spiritcount"] = Json::Int64(getSpirit());
  json["auracount"] = Json::Int64(getAura());
  json["exploitscount"] = Json::Int64(getExploits());
  json["ghostcoincount"] = Json::Int64(getGhostCoin());
  json["fashionvisible"] = fashionVisible_;
  json["bag_version"] = getBagVersion();
  for (const auto& item : getOwnedItems())
    json[item->getExpireTime() ? "itemlimit" : "item"].append(item->serializedJsonValue());
  for (const Json::Value& item : unread_) json["item"].append(item);
  return json;
}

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

// --- In

bool QZBagManager::isValidData(const Json::Value& json) const {
  if (json.isArray()) return json.empty();  // a role that has never had one
  return json.isObject() && json.isMember("bagsize") && json.isMember("maxglobalitemid") &&
         json.isMember("spiritcount");
}

bool QZBagManager::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  if (json.empty()) return true;
  nextItemId_ = std::max(getUIntValueFromJson(json["maxglobalitemid"]), FIRST_GLOBAL_ITEM_ID);
  items_.clear();
  worn_.clear();
  unread_.clear();
  read(json["itemlimit"]);
  read(json["item"]);

  size_ = static_cast<unsigned>(numberFromJson(json, "bagsize").value_or(DEF_BAG_SIZE_));
  auto* saves = QZSaveLoadManager::sharedManager();
  if (saves->getSavedataVersionOfLastDownloaded() <= "0.9.38" && size_ != DEF_BAG_SIZE_) {
    size_ = DEF_BAG_SIZE_;
    saves->setSaveFlagCluster(-1);
  }
  setSpirit(amountOf(json, "spiritcount", 0));
  setAura(amountOf(json, "auracount", 0));
  setExploits(amountOf(json, "exploitscount", 0));
  setGhostCoin(amountOf(json, "ghostcoincount", 0));
  fashionVisible_ = numberFromJson(json, "fashionvisible").value_or(1) != 0;
  if (const auto version = numberFromJson(json, "bag_version")) setBagVersion(*version);
  listsChanged();
  giveArtifactCore();
  checkTimeLimitedItems();
  verifyExpiredItems();
  return true;
}

void QZBagManager::read(const Json::Value& list) {
  if (!list.isArray()) return;
  for (const Json::Value& entry : list) {
    const Ref<QZItem> item = createItemByJson(entry);
    if (!item) {
      logError("bag: an item can't be read: " + jsonText(entry));
      unread_.push_back(entry);
      continue;
    }
    // Of a renewed item the copy that lasts longest counts. Of others with one id all do.
    QZItem* twin = item->getItemID() ? getItemByGlobalID(item->getItemID()) : nullptr;
    if (twin && twin->getExpireTime() && item->getExpireTime()) {
      if (item->getExpireTime() > twin->getExpireTime()) std::replace(items_.begin(), items_.end(), Ref(twin), item);
      continue;
    }
    if (twin) item->setItemID(0);
    item->generateItemIDIfNecessary();
    items_.push_back(item);
  }
}

void QZBagManager::giveArtifactCore() {
  if (!Provider<Bearer>::get() || equipedItem(QZEquipItem::ARTIFACT_CORE)) return;
  auto* core = dynamic_cast<QZEquipItem*>(createItemByID(ID_DEFAULT_ARTIFACT_CORE_));
  if (core && addItemToBagForcely(core, true)) equipItem(core, false);
}

bool QZBagManager::replaceLimitedItemsFromJson(const Json::Value& json) {
  if (!json.isArray()) return json.isNull();
  for (Items* list : {&items_, &worn_}) std::erase_if(*list, [](const auto& item) { return item->getExpireTime(); });
  std::erase_if(unread_, [](const Json::Value& entry) { return entry.isObject() && entry.isMember(EXPIRE_TIME); });
  for (const Json::Value& entry : json)
    if (QZItem* item = createItemByJson(entry))
      items_.insert(items_.begin(), item);
    else
      unread_.push_back(entry);
  listsChanged();
  return true;
}

bool QZBagManager::deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers) {
  if (!prayers.isArray()) return false;
  for (const Json::Value& prayer : prayers) {
    const auto id = numberFromJson(prayer, "globalitemid");
    auto* item = id ? dynamic_cast<QZEquipItem*>(getItemByGlobalID(static_cast<unsigned>(*id))) : nullptr;
    if (item) item->deserializeParyPlusFromJsonValue(prayer);
  }
  if (!prayers.empty()) listsChanged();
  return true;
}

QZEquipItem* QZBagManager::deserializeEquipedItemForSimpleDisplay(const Json::Value& json) {
  const auto id = numberFromJson(json, "dataid");
  auto* item = id ? dynamic_cast<QZEquipItem*>(createItemByID(*id)) : nullptr;
  if (item)
    item->getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(numberFromJson(json, "enhance").value_or(0)));
  return item;
}
