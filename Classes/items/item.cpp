/*
 * Implements the base class of items and the functions that create them. An item combines a shared
 * record with an amount and optional values of its own, which take precedence over the record's.
 * Creation from an id or from JSON ends in create(), which picks the function registered for the
 * record's type in itemClasses(), or the one for NO_DATA if there is none. For JSON, the new item
 * is then filled by deserializeFromJsonValue(), and serializedJsonValue() is the way back.
 */
#include "Classes/items/item.h"

#include <ctime>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/ui/tips/tip_layer.h"
#include "engine/draw/sprite.h"

bool QZItem::init(const QZObjData* data, unsigned itemId, Values) {
  data_ = data;
  // The cast gives null if the record isn't a QZItemData. The result is then false, although the
  // record and the id are already set.
  itemData_ = dynamic_cast<const QZItemData*>(data);
  setItemID(itemId);
  return itemData_;
}

bool QZItem::isStackable() const { return itemData_ && itemData_->stackable; }

unsigned long long QZItem::getTotalSpiritSellingPrice() const {
  // The factor 1ull makes the whole product 64 bits wide. A price of 100000 times 50000 pieces is
  // 5000000000, which doesn't fit into 32 bits.
  return itemData_ ? 1ull * itemData_->spirit_sale * amount_ : 0;
}

void QZItem::generateItemIDIfNecessary() {
  // Aura balls need an id only if they don't stack. The other two types need one in any case.
  const bool needsOne =
      data_->type == EQUIP_DATA || data_->type == PET_EQUIP_DATA || (data_->type == AURA_BALL_DATA && !isStackable());
  // An id of 5000 or more is kept, so repeated calls change nothing. An id of 0 or 4999 is
  // replaced by a new one from the bag.
  if (needsOne && getItemID() < FIRST_GLOBAL_ITEM_ID) setItemID(bag().takeGlobalItemID());
}

// --- Texts for the player

std::string QZItem::getName() const { return name_.empty() && itemData_ ? itemData_->name : name_; }
std::string QZItem::getIntroduction() const {
  return introduction_.empty() && itemData_ ? itemData_->introduction : introduction_;
}
// A grade of 0 means "not set": setGrade(0) brings back the grade of the record. The image id
// below follows the same rule.
int QZItem::getGrade() const { return grade_ || !itemData_ ? grade_.raw() : static_cast<int>(itemData_->grade); }
int QZItem::getResourcesID() const {
  return resource_ || !itemData_ ? resource_.raw() : static_cast<int>(itemData_->resource_id);
}
std::string QZItem::getItemImgPath() const { return "interface/items/" + std::to_string(getItemImgID()) + ".png"; }

std::string QZItem::getNameWithSpecifyFlag(int flags) const {
  std::string name = getName();
  // The days appear only if the caller asks for them and the item has the attribute. A value of 3
  // adds "（3天）".
  if (const float days = getAttribute(TIME_LIMITE_ITEM_REST_TIME_PREVIEW);
      flags & WithDays && days != ATTRIBUTE_NOT_SET)
    name += "（" + std::to_string(static_cast<int>(days)) + "天）";
  if (flags & WithUnknownLevel) name += "（＋？）";
  return name;
}

std::string QZItem::getExpireTimeInString() const {
  const time_t time = getExpireTime();
  char text[64];
  std::tm parts{};
  // The time is shown in the time zone of the device. The minus in %-m and %-d drops leading
  // zeros, as in 3月5日.
  localtime_r(&time, &parts);
  std::strftime(text, sizeof text, "%Y年%-m月%-d日 %H:%M:%S", &parts);
  return text;
}

QZTipLayer* QZItem::createTip(Color color, float delay, float duration) {
  constexpr float kIconWidth = 30;
  const std::string text = getName() + " x" + std::to_string(getAmount());
  auto* icon = Sprite::create(getItemImgPath());
  // Without an image, the tip still appears, as text alone.
  if (!icon) return QZTipLayer::createWithoutBg(text, color, delay, QZTipLayer::TIP_TYPE_UNTOUCHABLE, duration);
  // One factor for both directions keeps the proportions: an image 60 wide is scaled by 0.5.
  icon->setScale(kIconWidth / icon->getContentSize().width);
  return QZTipLayer::createWithIcon(icon, text, color, delay, QZTipLayer::TIP_TYPE_UNTOUCHABLE, duration);
}

// --- JSON

Json::Value QZItem::serializedJsonValue() const {
  Json::Value json;
  json[DATA_ID] = data_->id.raw();
  json[ITEM_AMOUNT] = getAmount();
  if (getExpireTime()) json[EXPIRE_TIME] = Json::Int64(getExpireTime());
  json[IS_EXPIRED] = getIsExpired() ? 1 : 0;
  // Reads own_ instead of the virtual getAttribute(), so that a bonus from a derived class is not
  // saved as the item's own value.
  if (own_.has(AURA_BALL_LIMIT_BREAK_LEVEL))
    json[AURA_BALL_LIMIT_BREAK_LEVEL] =
        attributeInJson(AURA_BALL_LIMIT_BREAK_LEVEL, own_.getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL));
  // Gift packs share one record id, so their texts, grade and image have to travel in the JSON.
  // Other items end here.
  if (data_->id != ID_GIFT_PACK_) return json;
  json[ITEM_GIFT_PACK_ID] = getGiftPackID();
  if (const std::string name = getName(); !name.empty()) json[ITEM_NAME] = name;
  if (const std::string text = getIntroduction(); !text.empty()) json[ITEM_INTRODUCTION] = text;
  if (getGrade()) json[ITEM_GRADE] = getGrade();
  if (getResourcesID()) json[ITEM_RESOURCE_ID] = getResourcesID();
  return json;
}

bool QZItem::isValidData(const Json::Value& json) const {
  const auto id = numberFromJson(json, DATA_ID);
  return id && gameData().findData<QZItemData>(*id);
}

bool QZItem::deserializeFromJsonValue(const Json::Value& json) {
  // Nothing has been changed yet at this point, so rejected JSON leaves the item as it was.
  if (!isValidData(json)) return false;
  if (const auto time = numberFromJson<long>(json, EXPIRE_TIME)) setExpireTime(*time);
  if (const auto expired = numberFromJson(json, IS_EXPIRED)) setIsExpired(*expired != 0);
  for (const char* key : {AURA_BALL_LIMIT_BREAK_LEVEL, TIME_LIMITE_ITEM_REST_TIME_PREVIEW})
    if (const auto value = attributeFromJson(key, json)) setAttribute(key, *value);
  // A missing, negative or too large amount becomes 1, while a saved 0 stays 0. setAmount() also
  // limits items that don't stack to 1.
  setAmount(numberFromJson<unsigned>(json, ITEM_AMOUNT).value_or(1));
  if (const auto id = numberFromJson(json, ITEM_GIFT_PACK_ID)) setGiftPackID(*id);
  // On a const Json::Value, a missing member reads as null. That is no string, so the record's
  // name stays in use.
  if (json[ITEM_NAME].isString()) setName(json[ITEM_NAME].asString());
  if (json[ITEM_INTRODUCTION].isString()) setIntroduction(json[ITEM_INTRODUCTION].asString());
  if (const auto grade = numberFromJson(json, ITEM_GRADE)) setGrade(*grade);
  if (const auto id = numberFromJson(json, ITEM_RESOURCE_ID)) setResourcesID(*id);
  return true;
}

// --- Creating items

std::array<CreateItem, DATA_TYPE_COUNT>& itemClasses() {
  // A local static, because ItemKind objects in other files write to the table during static
  // initialisation, in an order that isn't fixed.
  static std::array<CreateItem, DATA_TYPE_COUNT> classes{};
  return classes;
}

namespace {

// create() calls this entry without a null check when a type has no class of its own, so it must
// be registered.
const ItemKind<QZItem> plain(NO_DATA);  // the default for records without a class of their own

QZItem* create(const QZObjData* data, unsigned itemId, Values values) {
  if (!data) return nullptr;
  const CreateItem own = itemClasses()[data->type];
  return (own ? own : itemClasses()[NO_DATA])(data, itemId, values);
}

}  // namespace

QZItem* createItemByData(const QZObjData* data, unsigned itemId) { return create(data, itemId, Values::rolled); }
QZItem* createMinAttrItemByData(const QZObjData* data, unsigned itemId) { return create(data, itemId, Values::lowest); }

QZItem* createItemByID(int id, unsigned itemId) { return createItemByData(gameData().findData<QZObjData>(id), itemId); }

QZItem* createItemByJson(const Json::Value& json) {
  if (!json.isObject()) return nullptr;
  // Pets and artifacts have a format of their own, with another key for the id.
  const auto id = numberFromJson(json, json.isMember(DATA_ID) ? DATA_ID : "dataid");
  // The item starts like any new one, with rolled values. The JSON then replaces those it
  // contains.
  QZItem* item = id ? createItemByID(*id) : nullptr;
  return item && item->deserializeFromJsonValue(json) ? item : nullptr;
}

std::string itemsInWords(const std::vector<Ref<QZItem>>& items, std::string_view counter) {
  std::string words;
  for (size_t i = 0; i < items.size(); ++i) {
    // The last item is joined by "和" and the ones before it by "、". With three items, i = 1 gives
    // "、" and i = 2 gives "和"; with two, there is only "和".
    if (i) words += i + 1 < items.size() ? "、" : "和";
    words += std::to_string(items[i]->getAmount()).append(counter) + items[i]->getName();
  }
  return words;
}

const QZItemData* getDataByIDBetweenPropAndEquipAndStone(unsigned id) {
  // The order matters if an id occurs in several types: the first match wins.
  for (const DATA_TYPE type : {ITEM_DATA, EQUIP_DATA, FORGE_DATA, STONE_DATA})
    if (const auto* data = dynamic_cast<const QZItemData*>(gameData().getData(type, id))) return data;
  return nullptr;
}
