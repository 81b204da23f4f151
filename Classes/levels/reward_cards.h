#pragma once
#include <set>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// What the server offers after a level. After a victory: cards, one of which is drawn at random. Before drawing, the
/// player can remove unwanted cards, each for a higher price. After a defeat: perhaps a gift pack for sale.
class RewardCards {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- Cards, by index
  const Items& getCurrSubLevelPassedGiftItemList() const { return cards_; }
  void setCurrSubLevelPassedGiftItemList(Items cards) { cards_ = std::move(cards), clearDiscardedCard(); }
  int getCountOfCurrentLevelPassedGiftItem() const { return static_cast<int>(cards_.size()); }
  /// Removes a card. Tells the player if that isn't possible.
  void discardCard(int card);
  void recoverDiscardedCard(int card);
  void clearDiscardedCard() { discarded_.clear(); }
  int getCountOfDiscardedCard() const { return static_cast<int>(discarded_.size()); }
  int getDiscardCost() const;  ///< in points

  // --- Prizes
  Ref<QZItem> popPrizeItem();  ///< null if there is none

  // --- Gift pack for sale; null: none
  QZItem* getCurrSubLevelEndGiftPack() const { return pack_; }
  int getGiftPackPrice() const { return packPrice_; }
  const std::string& getGiftPackDesc() const { return packText_; }
  void clearGiftPackInfo();

  // --- Public API, unused in the game
  int randomPickupOneCardFromRestCards() const;
  /// Cards for the tutorial.
  static Items createSimulateCardList();
  const Items& getPrizeArray() const { return prizes_; }
  int getCountOfPrizeItem() const { return static_cast<int>(prizes_.size()); }

 protected:
  void readRewards(const Json::Value& reply);
  void setPrizes(Items prizes) { prizes_ = std::move(prizes); }
  Json::Value discardedCards() const { return writeValue(discarded_); }

 private:
  Items cards_, prizes_;
  std::set<int> discarded_;
  QZCookedNum<int> baseDiscardCost_ = 40;
  Ref<QZItem> pack_;
  QZCookedNum<int> packPrice_ = INT_MAX;
  std::string packText_;
};

/// Reads the items in a reply, which may contain one item or a list. Items that are only displayed need another
/// `create`.
RewardCards::Items readItems(const Json::Value& json, QZItem* (*create)(const Json::Value&) = createItemByJson);
