#pragma once
#include <set>
#include <vector>

#include "Classes/data/obj_data.h"
#include "Classes/items/bag/wallet.h"
#include "Classes/lib/property.h"

class HeroStats;
class QZEquipItem;
class QZItem;

inline constexpr int DEF_BAG_SIZE_ = 72;
inline constexpr int BAG_SIZE_PER_PAGE_ = 24;
/// Smaller ids are reserved: pieces of gear with one get a new id.
inline constexpr unsigned FIRST_GLOBAL_ITEM_ID = 5000;

/// The player's items, the gear of the hero, and the currencies. Everything that gives, takes or shows items uses this
/// class. QZBagManager has its requests, and how it is saved.
class Bag : public Wallet {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- Finding items, in the bag and worn, unless noted
  const Items& getItems() const { return items_; }        ///< the items in the bag, in the order of its cells
  const Items& getEquipedItems() const { return worn_; }  ///< all entries are QZEquipItems
  Items getOwnedItems() const;                            ///< items in the bag first
  bool containsItem(const QZItem* item) const;
  bool containsItem(int dataId) const;
  /// Returns the first item in the bag that stacks under this id, and has this state if it isn't -1. Expired items come
  /// last.
  QZItem* anyItemByDataID(unsigned id, int state = -1) const;
  Items allItemsByDataID(unsigned id, int state = -1) const;  ///< the items in the bag with this record
  QZItem* getItemByGlobalID(unsigned itemId) const;
  static int getArtifactChipID(std::string_view attribute, int level);  ///< returns 0 for attributes without fragments

  // --- Prices, including items (purse.h)
  bool has(const Cost& cost) const override;
  void pay(const Cost& cost) override;
  void tellShortage(const Cost& cost) override;
  static std::string shortageOf(const Cost& cost);  ///< "灵魂不足"

  // --- Room. There may be more items than cells: gear that was taken off and contents of packs are always added
  unsigned itemsCount() const { return static_cast<unsigned>(items_.size()); }
  bool isFull() const { return itemsCount() >= getBagSize(); }
  bool isBagOverflow() const { return itemsCount() > getBagSize(); }
  unsigned bagFreeVolume() const { return isFull() ? 0 : getBagSize() - itemsCount(); }
  unsigned getBagSize() const { return size_; }
  void setBagSize(unsigned cells);
  /// `room`: the number of free cells, which is reduced if the item needs one.
  bool isItemAddable(int id, unsigned* room = nullptr) const;
  bool isItemAddable(const QZItem* item, unsigned* room = nullptr) const;
  bool areItemsAddable(const std::vector<int>& ids) const;

  // --- Adding and removing. For a currency, only its amount changes. If a function returns false, nothing has changed,
  // unless noted
  bool addItemToBag(QZItem* item, bool toFront = false, bool evenIfFull = false);
  bool addItemToBag(unsigned id, unsigned amount, bool toFront = false, bool evenIfFull = false);
  bool addItemToBagForcely(QZItem* item, bool toFront = false) { return addItemToBag(item, toFront, true); }
  /// Replaces an item by a newer copy.
  bool replaceItemInBag(QZItem* item);
  /// Remove an amount of an item. If there is less, they remove all of it and return false, except for currencies.
  bool removeItemFromBag(QZItem* item, unsigned amount);
  bool removeItemFromBag(int id, unsigned amount);
  /// Sells the whole stack for spirit. The player keeps the aura balls in it.
  bool sellItemFromBag(QZItem* item);
  /// Undoes a removal: the same object returns to its old position if possible, and is worn if it was before.
  void putBack(QZItem* item, unsigned amount, size_t place);
  /// Call this after changing an item: updates the hero's attributes, all lists and the save flag.
  void itemImproved(QZItem* item);

  // --- The hero's gear: one piece of each type (QZEquipItem::EQUIP_TYPE)
  QZEquipItem* equipedItem(int type) const;
  bool equipItem(QZItem* item, bool showTip);
  bool unloadEquipedItem(QZItem* item);
  bool isCurrentEquipChangeable(int type) const;  ///< false while a magic weapon cools down
  float attributeSumFromEquips(std::string_view key) const { return attributeSumFromEquips(worn_, key); }
  static float attributeSumFromEquips(const Items& items, std::string_view key);
  static void addAvailableEquipAttributesToRole(HeroStats* hero);
  bool getFashionEquipVisible() const { return fashionVisible_; }
  void setFashionEquipVisible(bool visible);
  QZ_PROPERTY(bool, getShowTipPowerChange, setShowTipPowerChange);

  // --- Using items (item_use.h). `message` gets a text for the player
  bool useItemInBag(QZItem* item, std::string* message, int amount = 1);

  // --- Time and ids
  void checkTimeLimitedItems();  ///< marks items that have expired, and takes off such gear
  void verifyExpiredItems();     ///< marks items as usable again after a renewal
  unsigned getNextGlobalItemID() const;
  unsigned takeGlobalItemID();

  // --- Public API, unused in this repository
  Items getItemsByType(DATA_TYPE type) const;
  QZItem* getArtifactChipItem(std::string_view attribute, int level) const;
  bool addItemToBagWithMinAttr(unsigned id, unsigned amount, bool toFront = false, bool evenIfFull = false);
  unsigned equipedItemDataID(int type) const;
  void unloadEquipedItemByType(int type);

 protected:
  void listsChanged();
  bool isIdFree(const QZItem& item) const;  ///< whether a new item can keep its id

  Items items_, worn_;
  QZCookedNum<unsigned> size_ = DEF_BAG_SIZE_;
  QZCookedNum<unsigned> nextItemId_ = FIRST_GLOBAL_ITEM_ID;
  bool fashionVisible_ = true, importantAdded_ = false;
  std::set<unsigned> removedCritical_;

 private:
  bool addNew(QZItem* item, unsigned amount, bool toFront, bool evenIfFull);
  bool fits(const QZObjData* data, int identity, long expireTime, unsigned* room) const;
  QZItem* findStack(int identity, long expireTime) const;
  bool removeFrom(Items& list, QZItem* item, unsigned amount);
  void sortWorn();
  void showPowerChange(int change) const;
  void setExpired(bool expired);
};

/// Returns the player's bag, which is created at the first call.
Bag& bag();
void purgeBag();  ///< deletes the bag; the next call of `bag` creates a new one

/// Returns the id of the record whose looks the hero has in this slot; 0 = no gear.
unsigned CURRENT_EQUIP_ID_(int slot);
