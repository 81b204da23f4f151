#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/net/serializable.h"

class QZHelpTableDataSource;

/// The requests of the player's bag, and how it is saved. Code that only finds, adds or removes items uses `bag()` from
/// bag.h.
class QZBagManager final : public Feature<QZBagManager>, public Bag, public QZSerializableObj {
 public:
  static const std::vector<RequestType> kRequests;

  bool init() override;

  /// Returns the help pages about a topic (`QZPlayer::getHelpListByTag`). Creates a new object for each call.
  QZHelpTableDataSource* requireHelpDataSource(int tag, QZHelpTableDataSource* old = nullptr) const;

  // --- Information for uploads
  bool isAnyImportantItemAdded() const { return importantAdded_; }
  void clearImportantItemAddedFlag() { importantAdded_ = false; }
  void clearRemovedCriticalEquipsList() { removedCritical_.clear(); }
  QZ_PROPERTY(int, getBagVersion, setBagVersion);

  // --- Requests. They return false if nothing was sent. They end with GO_ON, after the event for their result
  bool queryOpenBagPrice(int index);  ///< `index`: the number of cells beyond those of a new bag
  QZItem* getLastQueryPrice() const;
  bool requestToOpenBag(int index);
  bool changeRoleName(const std::string& name);
  void openGiftPacks(int id, int amount);

  // --- Saving
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;
  Json::Value serializeEquipedItemJsonValue() const;  ///< for other players
  Json::Value serializedRemovedCriticalEquipsJsonValue() const;
  bool deserializeEquipsPrayPlusFromJsonValue(const Json::Value& prayers);
  /// Replaces all items with a time limit by those from the server.
  bool replaceLimitedItemsFromJson(const Json::Value& items);
  /// Reads a piece of another player's gear, to show it.
  static QZEquipItem* deserializeEquipedItemForSimpleDisplay(const Json::Value& json);

 private:
  void numberItems();
  void read(const Json::Value& list, bool toFront = false);
  void giveArtifactCore();

  bool priceReceived(const Json::Value& reply);
  bool cellsOpened(const Json::Value& reply, const Json::Value& asked);
  void roleRenamed(const Json::Value& reply, const Json::Value& asked);
  Outcome giftPacksOpened(const Json::Value& reply, const Json::Value& asked);

  std::vector<Json::Value> unread_;  // saved items that can't be read, which are written back unchanged
  Json::Value others_;               // other unknown data of the bag, which is written back
  Ref<QZItem> price_;
};
