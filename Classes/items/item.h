#pragma once
#include "Classes/app/tip_subject.h"
#include "Classes/data/obj_data.h"
#include "Classes/items/item_attributes.h"
#include "Classes/lib/property.h"

class QZItemData;

/// Selects the random values of a new item.
enum class Values {
  rolled,
  lowest  ///< the minimum, for previews
};

/// An item that the player owns or can get. It has a record and an amount. Items with some types of records have a
/// derived class, which an ItemKind registers. The functions `createItemBy…` below return an object of the right class.
class QZItem : public Object, public QZSerializableObj, public TipSubject {
 public:
  enum State : int { InBag = 0, IsWorn = 1 };

  /// Returns false if the record has the wrong type for this class.
  virtual bool init(const QZObjData* data, unsigned itemId, Values values);

  const QZObjData* getData() const { return data_; }
  int getDataID() const { return static_cast<int>(data_->id); }
  /// Null for pets, artifacts and entries of the handbook.
  const QZItemData* getItemData() const { return itemData_; }
  /// Returns the id under which items stack: the number of a gift pack, otherwise the id of the record.
  int getIdentify() const { return getGiftPackID() ? getGiftPackID() : getDataID(); }

  // --- Attributes; ATTRIBUTE_NOT_SET if the item has none
  /// Includes all bonuses.
  virtual float getAttribute(std::string_view key) const { return own_.getAttribute(key); }
  bool isAttributeAvailable(std::string_view key) const { return getAttribute(key) != ATTRIBUTE_NOT_SET; }
  void setAttribute(std::string_view key, float value) { own_.setAttribute(key, value); }
  const QZItemAttributes& getOwnAttributes() const { return own_; }

  // --- Properties of this item
  unsigned getAmount() const { return amount_; }
  void setAmount(unsigned amount) { amount_ = isStackable() ? amount : std::min(amount, 1u); }
  virtual bool isStackable() const;
  virtual unsigned long long getTotalSpiritSellingPrice() const;

  QZ_PROPERTY(QZCookedNum<unsigned>, getItemID, setItemID);  ///< identifies an item that doesn't stack; 0 = none yet
  QZ_PROPERTY(int, getState, setState, InBag);
  QZ_PROPERTY(QZCookedNum<long>, getExpireTime, setExpireTime);  ///< time on the server's clock; 0 = never
  QZ_PROPERTY(bool, getIsExpired, setIsExpired);                 ///< updated by the bag
  QZ_PROPERTY(QZCookedNum<int>, getGiftPackID, setGiftPackID);
  QZ_PROPERTY(bool, getIsCoolingDown, setIsCoolingDown);  ///< for magic weapons after their use

  /// Gives the item an id if it needs one. The bag calls this for each added item.
  virtual void generateItemIDIfNecessary();

  // --- Texts for the player: those of the record, unless others are set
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

  // --- JSON, for saves and for the server
  Json::Value serializedJsonValue() const override;
  /// Includes the bonuses from the guild's altar, which the server stores.
  virtual Json::Value serializedJsonValueWithPrayAttributes() const { return serializedJsonValue(); }
  /// Fills a new item. Its own attributes keep their values where the JSON has none.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 protected:
  QZItemAttributes own_;

 private:
  Ref<const QZObjData> data_;
  const QZItemData* itemData_ = nullptr;
  QZCookedNum<unsigned> amount_ = 1;
  std::string name_, introduction_;
  QZCookedNum<int> grade_, resource_;  // 0 = that of the record
};

/// Registers the class for the items of one type of record:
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

// Returns null if there is no such record.
QZItem* createItemByID(int id, unsigned itemId = 0);
QZItem* createItemByData(const QZObjData* data, unsigned itemId = 0);
QZItem* createMinAttrItemByData(const QZObjData* data, unsigned itemId = 0);  ///< random values are at their minimum
QZItem* createItemByJson(const Json::Value& json);

// Return a preview of an item in a shop or a reward. Gear may still have random values (gear.h).
QZItem* createPreviewItemByID(int id);
QZItem* createPreviewItemByJson(const Json::Value& json);

/// Returns a text such as "3个甲、2个乙和1个丙". With an empty `counter`, "3甲" and so on.
std::string itemsInWords(const std::vector<Ref<QZItem>>& items, std::string_view counter = "个");

/// Finds a record of a plain item, a piece of gear, a forge manual or a stone. Returns null if there is none.
const QZItemData* getDataByIDBetweenPropAndEquipAndStone(unsigned id);
