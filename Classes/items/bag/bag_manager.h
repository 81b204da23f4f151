#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/net/serializable.h"

class QZHelpTableDataSource;

/// The player's bag, as the server and the saved game know it. Who only looks for things, gives or takes them needs no
/// more than `bag()`, in bag.h.
class QZBagManager final : public Feature<QZBagManager>, public Bag, public QZSerializableObj {
 public:
  static const std::vector<RequestType> kRequests;

  bool init() override;

  /// The pages that explain what can be done with items, anew each time.
  QZHelpTableDataSource* requireHelpDataSource(int tag, QZHelpTableDataSource* old = nullptr) const;

  // --- What the server should look at
  bool isAnyImportantItemAdded() const { return importantAdded_; }
  void clearImportantItemAddedFlag() { importantAdded_ = false; }
  void clearRemovedCriticalEquipsList() { removedCritical_.clear(); }
  QZ_PROPERTY(int, getBagVersion, setBagVersion);

  // --- Requests, false when there is nothing to ask. They end with GO_ON, after the event that tells what has
  // happened.
  bool queryOpenBagPrice(int index);  ///< index: how many cells more than a new bag has
  QZItem* getLastQueryPrice() const;
  bool requestToOpenBag(int index);
  bool changeRoleName(const std::string& name);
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
  void numberItems();
  void read(const Json::Value& list, bool toFront = false);
  void giveArtifactCore();

  bool priceReceived(const Json::Value& reply);
  bool cellsOpened(const Json::Value& reply, const Json::Value& asked);
  void roleRenamed(const Json::Value& reply, const Json::Value& asked);
  Outcome giftPacksOpened(const Json::Value& reply, const Json::Value& asked);

  std::vector<Json::Value> unread_;  // saved items that this game doesn't know: they go back as they came
  Json::Value others_;               // and whatever else lay in the bag
  Ref<QZItem> price_;
};
