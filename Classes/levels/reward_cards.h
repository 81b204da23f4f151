#pragma once
#include <set>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// What the player may get for a won level: cards, of which he draws one, or a gift pack that he may buy. Before he
/// draws he can throw away cards that he doesn't want, each dearer than the one before.
class RewardCards {
 public:
  using Items = std::vector<Ref<QZItem>>;

  // --- Cards, by their place
  const Items& getCurrSubLevelPassedGiftItemList() const { return cards_; }
  void setCurrSubLevelPassedGiftItemList(Items cards) { cards_ = std::move(cards), clearDiscardedCard(); }
  int getCountOfCurrentLevelPassedGiftItem() const { return static_cast<int>(cards_.size()); }
  /// Tells the player when it isn't possible.
  void discardCard(int card);
  void recoverDiscardedCard(int card);
  void clearDiscardedCard() { discarded_.clear(); }
  int getCountOfDiscardedCard() const { return static_cast<int>(discarded_.size()); }
  int getDiscardCost() const;  ///< in points

  // --- Won
  Ref<QZItem> popPrizeItem();  ///< null when there is none

  // --- For sale. No pack: null.
  QZItem* getCurrSubLevelEndGiftPack() const { return pack_; }
  int getGiftPackPrice() const { return packPrice_; }
  const std::string& getGiftPackDesc() const { return packText_; }
  void clearGiftPackInfo();

  // --- Public API, unused in this repository
  int randomPickupOneCardFromRestCards() const;
  /// Those that a lesson shows.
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

/// A reply may have one item or a list of them. What is only shown is made in another way.
RewardCards::Items readItems(const Json::Value& json, QZItem* (*create)(const Json::Value&) = createItemByJson);
