#pragma once
#include <set>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/wallet.h"
#include "Classes/items/gear/equip_item.h"

class Bearer;
class QZHelpTableDataSource;

/// What the player has: the items in his bag, those that his hero wears, and his currencies. All that gives, takes or
/// shows items goes through here.
class QZBagManager final : public Feature<QZBagManager>, public Wallet, public QZSerializableObj {
 public:
  using Items = std::vector<Ref<QZItem>>;
  static const std::vector<Ask> kAsks;

  bool init() override;

  // --- What there is. In the bag or worn, unless it says which.
  const Items& getItems() const { return items_; }        ///< in the bag, first cell first
  const Items& getEquipedItems() const { return worn_; }  ///< all of them QZEquipItem
  Items getOwnedItems() const;                            ///< the bag's first
  bool containsItem(const QZItem* item) const;
  bool containsItem(int dataId) const;
  /// The first in the bag that stacks under this id, in that state if any is named.
  QZItem* anyItemByDataID(unsigned id, int state = -1) const;
  Items allItemsByDataID(unsigned id, int state = -1) const;
  QZItem* getItemByGlobalID(unsigned itemId) const;
  Items getItemsByType(DATA_TYPE type) const;
  QZItem* getArtifactChipItem(std::string_view attribute, int level) const;
  static int getArtifactChipID(std::string_view attribute, int level);  ///< 0 = none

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
  bool addItemToBagWithMinAttr(unsigned id, unsigned amount, bool toFront = false, bool evenIfFull = false);
  bool addItemToBagForcely(QZItem* item, bool toFront = false) { return addItemToBag(item, toFront, true); }
  /// A newer copy of an item takes its place.
  bool replaceItemInBag(QZItem* item);
  /// When there is less, all of it goes, and the answer is false.
  bool removeItemFromBag(QZItem* item, unsigned amount);
  bool removeItemFromBag(int id, unsigned amount);
  /// The whole stack, for spirit.
  bool sellItemFromBag(QZItem* item);
  /// What was removed in vain comes back as it was: the same object, to its place if it can, worn if it was.
  void putBack(QZItem* item, unsigned amount, size_t place);
  /// Whoever has changed an item tells it here: the hero's values, all lists and the save follow.
  void itemImproved(QZItem* item);

  // --- What the hero wears: one piece of each type (QZEquipItem::EQUIP_TYPE)
  QZEquipItem* equipedItem(int type) const;
  unsigned equipedItemDataID(int type) const;
  bool equipItem(QZItem* item, bool showTip);
  bool unloadEquipedItem(QZItem* item);
  void unloadEquipedItemByType(int type);
  bool isCurrentEquipChangeable(int type) const;  ///< not while a magic weapon cools down
  float attributeSumFromEquips(std::string_view key) const { return attributeSumFromEquips(worn_, key); }
  static float attributeSumFromEquips(const Items& items, std::string_view key);
  static void addAvailableEquipAttributesToRole(Bearer* hero);
  bool getFashionEquipVisible() const { return fashionVisible_; }
  void setFashionEquipVisible(bool visible);
  QZ_PROPERTY(bool, getShowTipPowerChange, setShowTipPowerChange);

  // --- Using: item_use.cpp has the rows. `message` is for the player.
  bool useItemInBag(QZItem* item, std::string* message, int amount = 1);

  /// The pages that explain what can be done with items, anew each time.
  QZHelpTableDataSource* requireHelpDataSource(int tag, QZHelpTableDataSource* old = nullptr) const;

  // --- Time and ids
  void checkTimeLimitedItems();  ///< what has run out can't be worn
  void verifyExpiredItems();     ///< what hasn't, can
  unsigned getNextGlobalItemID() const;
  unsigned takeGlobalItemID();

  // --- What the server should look at
  bool isAnyImportantItemAdded() const { return importantAdded_; }
  void clearImportantItemAddedFlag() { importantAdded_ = false; }
  void clearRemovedCriticalEquipsList() { removedCritical_.clear(); }
  QZ_PROPERTY(int, getBagVersion, setBagVersion);

  // --- Requests. They end with GO_ON, after the event that tells what has happened.
  void queryOpenBagPrice(int index);  ///< index: how many cells more than a new bag has
  QZItem* getLastQueryPrice() const { return price_; }
  void requestToOpenBag(int index);
  void changeRoleName(const std::string& name);
  void openGiftPacks(int id, int amount);

  // --- Saved with the role
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
  Json::Value serializeEquipedItemJsonValue() const;  ///< for others to see
  Json::Value serializedRemovedCriticalEquipsJsonValue() const;
  bool deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers);
  /// Items with a limit that the server has renewed.
  bool replaceLimitedItemsFromJson(const Json::Value& items);
  /// What somebody else wears, to show him with.
  static QZEquipItem* deserializeEquipedItemForSimpleDisplay(const Json::Value& json);

 private:
  bool addNew(QZItem* item, unsigned amount, bool toFront, bool evenIfFull);
  bool fits(const QZObjData* data, int identity, long expireTime, unsigned* room) const;
  QZItem* findStack(int identity, long expireTime) const;
  bool removeFrom(Items& list, QZItem* item, unsigned amount);
  void listsChanged();
  void sortWorn();
  void showPowerChange(int change) const;
  void setExpired(bool expired);
  bool isIdFree(const QZItem& item) const;  ///< for this one
  void numberItems();
  void read(const Json::Value& list, bool toFront = false);
  void giveArtifactCore();

  bool priceGotten(const Json::Value& reply);
  bool cellsOpened(const Json::Value& reply, Box<int>* index);
  void roleRenamed(const Json::Value& reply, Box<std::string>* name);
  struct GiftPacks {
    int id, count;
    bool operator==(const GiftPacks&) const = default;
  };
  bool giftPacksOpened(const Json::Value& reply, Box<GiftPacks>* packs);

  Items items_, worn_;
  std::vector<Json::Value> unread_;  // saved items that this game doesn't know: they go back as they came
  Json::Value others_;               // and whatever else lay in the bag
  QZCookedNum<unsigned> size_ = DEF_BAG_SIZE_;
  QZCookedNum<unsigned> nextItemId_ = FIRST_GLOBAL_ITEM_ID;
  bool fashionVisible_ = true, importantAdded_ = false;
  std::set<unsigned> removedCritical_;
  Ref<QZItem> price_;
};

inline QZBagManager& bag() { return *QZBagManager::sharedManager(); }

/// Whose look the hero has there; 0 = nothing is worn.
unsigned CURRENT_EQUIP_ID_(int slot);
