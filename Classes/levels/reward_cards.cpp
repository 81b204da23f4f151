/*
 * Keeps what a reply offers after a level: cards with a set of removed indices, prizes that are
 * taken from the front, and a gift pack with its price. Removing a card only adds its index to the
 * set, so the other indices stay valid. A new list of cards clears the set.
 */
#include "Classes/levels/reward_cards.h"

#include <climits>

#include "Classes/app/notices.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/random.h"

RewardCards::Items readItems(const Json::Value& json, QZItem* (*create)(const Json::Value&)) {
  RewardCards::Items items;
  const auto add = [&](const Json::Value& one) {
    if (QZItem* item = create(one)) items.push_back(item);
  };
  if (json.isArray())
    for (const auto& one : json) add(one);
  else if (json.isObject())
    add(json);
  return items;
}

// --- Cards

void RewardCards::discardCard(int card) {
  if (card < 0 || card >= getCountOfCurrentLevelPassedGiftItem()) return;
  // One card has to remain: with 5 cards and 4 removed, 5 - 4 < 2 refuses the fifth.
  if (getCountOfCurrentLevelPassedGiftItem() - getCountOfDiscardedCard() < 2)
    notices().showGameTip("请至少保留一张奖励牌！ ");
  else if (discarded_.contains(card))
    notices().showGameTip("这张牌已经被抛弃过了");
  else
    discarded_.insert(card);
}

void RewardCards::recoverDiscardedCard(int card) {
  if (!discarded_.erase(card)) notices().showGameTip("这张牌没有被抛弃过 ");
}

/// The first removed card costs the base price, each further one twice as much as the one before.
int RewardCards::getDiscardCost() const {
  // This is the total for all n removed cards, base * (2^n - 1): with a base of 40 and 3 cards, 40
  // * 7 = 280, which is 40 + 80 + 160. The exponent stops at 16 and the product has 64 bits, so
  // the clamp sees the true value before it becomes an int.
  const long long times = (1ll << std::min(getCountOfDiscardedCard(), 16)) - 1;
  return static_cast<int>(std::clamp(baseDiscardCost_.raw() * times, 0ll, 0ll + INT_MAX));
}

int RewardCards::randomPickupOneCardFromRestCards() const {
  std::vector<int> rest;
  for (int card = 0; card < getCountOfCurrentLevelPassedGiftItem(); ++card)
    if (!discarded_.contains(card)) rest.push_back(card);
  return rest.empty() ? 0 : anyOf(rest);
}

RewardCards::Items RewardCards::createSimulateCardList() {
  constexpr struct {
    int id;
    unsigned amount;
  } kShown[] = {{502000, 10}, {502001, 10}, {502002, 10}, {503031, 200}, {503037, 10}};
  Items cards;
  for (const auto& [id, amount] : kShown)
    if (QZItem* item = createPreviewItemByID(id)) item->setAmount(amount), cards.push_back(item);
  return cards;
}

void RewardCards::readRewards(const Json::Value& reply) {
  baseDiscardCost_ = getIntValueFromJson(reply["discardcost"], 40);
  clearGiftPackInfo();
  setCurrSubLevelPassedGiftItemList(readItems(reply["list"], createPreviewItemByJson));
  // Cards take precedence over a pack. Without a pack the price stays at INT_MAX from the clearing
  // above.
  if (!cards_.empty() || !reply["giftpack"].isObject()) return;
  pack_ = createPreviewItemByJson(reply["giftpack"]);
  packPrice_ = getIntValueFromJson(reply["price"], INT_MAX);
  packText_ = getStringValueFromJson(reply["desc"]);
}

// --- Prizes

Ref<QZItem> RewardCards::popPrizeItem() {
  if (prizes_.empty()) return nullptr;
  // Holds the item, since erase drops the list's reference.
  const Ref<QZItem> first = prizes_.front();
  prizes_.erase(prizes_.begin());
  return first;
}

void RewardCards::clearGiftPackInfo() {
  pack_ = nullptr;
  packPrice_ = INT_MAX;
  packText_.clear();
}
