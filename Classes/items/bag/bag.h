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
/// Smaller ones never stay on a piece of equipment.
inline constexpr unsigned FIRST_GLOBAL_ITEM_ID = 5000;

/// What the player has: the items in his bag, those that his hero wears, and his currencies. All that gives, takes or
/// shows items goes through here. What the server is asked about it, and how it is saved: QZBagManager.
class Bag : public Wallet {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- What there is. In the bag or worn, unless it says which.
  const Items& getItems() const { return items_; }        ///< in the bag, first cell first
  const Items& getEquipedItems() const { return worn_; }  ///< all of them QZEquipItem
  Items getOwnedItems() const;                            ///< the bag's first
  bool containsItem(const QZItem* item) const;
  bool containsItem(int dataId) const;
  /// The first in the bag that stacks under this id, in that state if any is named. What has expired comes last.
  QZItem* anyItemByDataID(unsigned id, int state = -1) const;
  Items allItemsByDataID(unsigned id, int state = -1) const;
  QZItem* getItemByGlobalID(unsigned itemId) const;
  static int getArtifactChipID(std::string_view attribute, int level);  ///< 0 = none

  // --- Prices: of things, too (purse.h)
  bool has(const Cost& cost) const override;
  void pay(const Cost& cost) override;
  void tellShortage(const Cost& cost) override;
  static std::string shortageOf(const Cost& cost);  ///< "灵魂不足"

  // --- Room. It may hold more than its cells: what was worn or opened always comes in.
  unsigned itemsCount() const { return static_cast<unsigned>(items_.size()); }
  bool isFull() const { return itemsCount() >= getBagSize(); }
  bool isBagOverflow() const { return itemsCount() > getBagSize(); }
  unsigned bagFreeVolume() const { return isFull() ? 0 : getBagSize() - itemsCount(); }
  unsigned getBagSize() const { return size_; }
  void setBagSize(unsigned cells);
  /// With `room`, the free cells: takes one of them if it needs one.
  bool isItemAddable(int id, unsigned* room = nullptr) const;
  bool isItemAddable(const QZItem* item, unsigned* room = nullptr) const;
  bool areItemsAddable(const std::vector<int>& ids) const;

  // --- Coming and going. A currency only raises what is held of it. False: nothing has changed, unless it says so.
  bool addItemToBag(QZItem* item, bool toFront = false, bool evenIfFull = false);
  bool addItemToBag(unsigned id, unsigned amount, bool toFront = false, bool evenIfFull = false);
  bool addItemToBagForcely(QZItem* item, bool toFront = false) { return addItemToBag(item, toFront, true); }
  /// A newer copy of an item takes its place.
  bool replaceItemInBag(QZItem* item);
  /// When there is less, all of it goes, and the answer is false.
  bool removeItemFromBag(QZItem* item, unsigned amount);
  bool removeItemFromBag(int id, unsigned amount);
  /// The whole stack, for spirit. The aura balls in it stay his.
  bool sellItemFromBag(QZItem* item);
  /// What was removed in vain comes back as it was: the same object, to its place if it can, worn if it was.
  void putBack(QZItem* item, unsigned amount, size_t place);
  /// Whoever has changed an item tells it here: the hero's values, all lists and the save follow.
  void itemImproved(QZItem* item);

  // --- What the hero wears: one piece of each type (QZEquipItem::EQUIP_TYPE)
  QZEquipItem* equipedItem(int type) const;
  bool equipItem(QZItem* item, bool showTip);
  bool unloadEquipedItem(QZItem* item);
  bool isCurrentEquipChangeable(int type) const;  ///< not while a magic weapon cools down
  float attributeSumFromEquips(std::string_view key) const { return attributeSumFromEquips(worn_, key); }
  static float attributeSumFromEquips(const Items& items, std::string_view key);
  static void addAvailableEquipAttributesToRole(HeroStats* hero);
  bool getFashionEquipVisible() const { return fashionVisible_; }
  void setFashionEquipVisible(bool visible);
  QZ_PROPERTY(bool, getShowTipPowerChange, setShowTipPowerChange);

  // --- Using: item_use.cpp has the rows. `message` is for the player.
  bool useItemInBag(QZItem* item, std::string* message, int amount = 1);

  // --- Time and ids
  void checkTimeLimitedItems();  ///< what has run out can't be worn
  void verifyExpiredItems();     ///< what hasn't, can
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
  bool isIdFree(const QZItem& item) const;  ///< for this one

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

/// The player's.
Bag& bag();
void purgeBag();  ///< the next call of `bag` makes a new one

/// Whose look the hero has there; 0 = nothing is worn.
unsigned CURRENT_EQUIP_ID_(int slot);
