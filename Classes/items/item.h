#pragma once
#include "Classes/app/tip_subject.h"
#include "Classes/data/obj_data.h"
#include "Classes/items/item_attributes.h"
#include "Classes/lib/property.h"

class QZItemData;

/// What a new item has where its record leaves that to chance.
enum class Values {
  rolled,
  lowest  ///< to show what it has at least
};

/// Something that the player owns, or could: so many of what a record describes. What differs between kinds, by
/// their records' type, is a class with an ItemKind; this one serves for all others. The `createItemBy…` below
/// make them.
class QZItem : public Object, public QZSerializableObj, public TipSubject {
 public:
  enum State : int { InBag = 0, IsWorn = 1 };

  /// False when the record is none for this class.
  virtual bool init(const QZObjData* data, unsigned itemId, Values values);

  const QZObjData* getData() const { return data_; }
  /// Null for pets and the handbook's entries.
  const QZItemData* getItemData() const { return itemData_; }
  /// What stacks together: a gift pack's own number, else the record's id.
  int getIdentify() const { return getGiftPackID() ? getGiftPackID() : static_cast<int>(data_->id); }

  // --- What it has: ATTRIBUTE_NOT_SET where it has none
  /// With all bonuses.
  virtual float getAttribute(std::string_view key) const { return own_.getAttribute(key); }
  bool isAttributeAvailable(std::string_view key) const { return getAttribute(key) != ATTRIBUTE_NOT_SET; }
  void setAttribute(std::string_view key, float value) { own_.setAttribute(key, value); }
  const QZItemAttributes& getOwnAttributes() const { return own_; }

  // --- This copy
  unsigned getAmount() const { return amount_; }
  void setAmount(unsigned amount) { amount_ = isStackable() ? amount : std::min(amount, 1u); }
  virtual bool isStackable() const;
  virtual unsigned long long getTotalSpiritSellingPrice() const;

  QZ_PROPERTY(QZCookedNum<unsigned>, getItemID, setItemID);  ///< tells pieces of one kind apart; 0 = none yet
  QZ_PROPERTY(int, getState, setState, InBag);
  QZ_PROPERTY(QZCookedNum<long>, getExpireTime, setExpireTime);  ///< by the server's clock; 0 = never
  QZ_PROPERTY(bool, getIsExpired, setIsExpired);                 ///< the bag looks after it
  QZ_PROPERTY(QZCookedNum<int>, getGiftPackID, setGiftPackID);
  QZ_PROPERTY(bool, getIsCoolingDown, setIsCoolingDown);  ///< a magic weapon that has just been used

  /// Gives it an id if it is one of those that need one. The bag does so for all that it takes in.
  virtual void generateItemIDIfNecessary();

  // --- What the player reads: the record's, unless it has been given another
  virtual std::string getName() const;
  void setName(std::string name) { name_ = std::move(name); }
  std::string getIntroduction() const;
  void setIntroduction(std::string text) { introduction_ = std::move(text); }
  int getGrade() const;
  void setGrade(int grade) { grade_ = grade; }
  int getResourcesID() const;
  void setResourcesID(int id) { resource_ = id; }
  int getItemImgID() const { return getResourcesID() ? getResourcesID() : static_cast<int>(data_->id); }
  std::string getItemImgPath() const;

  enum NameFlag : int { WithDays = 1, WithUnknownLevel = 2 };
  std::string getNameWithSpecifyFlag(int flags) const;
  std::string getExpireTimeInString() const;

  QZTipLayer* createTip(Color color, float delay, float duration) override;

  // --- As it is saved, and as the server sends it
  Json::Value serializedJsonValue() const override;
  /// With what the guild's altar has given it, which the server keeps.
  virtual Json::Value serializedJsonValueWithPrayAttributes() const { return serializedJsonValue(); }
  /// What the JSON doesn't have, or has wrong, stays as it is.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 protected:
  QZItemAttributes own_;

 private:
  Ref<const QZObjData> data_;
  const QZItemData* itemData_ = nullptr;
  QZCookedNum<unsigned> amount_ = 1;
  std::string name_, introduction_;
  QZCookedNum<int> grade_, resource_;  // 0 = the record's
};

/// A class for the items of one type of record. Its own .cpp enters it:
///   const ItemKind<QZEquipItem> registration(EQUIP_DATA);
using CreateItem = QZItem* (*)(const QZObjData* data, unsigned itemId, Values values);
std::array<CreateItem, DATA_TYPE_COUNT>& itemClasses();
template <class T>
class ItemKind {
 public:
  explicit ItemKind(DATA_TYPE type) {
    itemClasses()[type] = [](const QZObjData* data, unsigned itemId, Values values) -> QZItem* {
      return make<T>(data, itemId, values);
    };
  }
};

// Null when there is no such record.
QZItem* createItemByID(int id, unsigned itemId = 0);
QZItem* createItemByData(const QZObjData* data, unsigned itemId = 0);
QZItem* createMinAttrItemByData(const QZObjData* data, unsigned itemId = 0);  ///< as it is at least
QZItem* createItemByJson(const Json::Value& json);

// What a shop or a reward promises, only to be shown: of gear, much may still be open (gear.h).
QZItem* createPreviewItemByID(int id);
QZItem* createPreviewItemByJson(const Json::Value& json);

/// "3个甲、2个乙和1个丙"; some questions say "3甲" and the like.
std::string itemsInWords(const std::vector<Ref<QZItem>>& items, std::string_view counter = "个");

/// A plain item, an equipment, a forge manual or a stone; null when there is none.
const QZItemData* getDataByIDBetweenPropAndEquipAndStone(unsigned id);
