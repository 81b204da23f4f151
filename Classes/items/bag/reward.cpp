/*
 * Keeps the table of rewards that take effect at once, and fills in experience, HP and MP through
 * the constructor that is open to other files, too.
 */
#include "Classes/items/bag/reward.h"

#include <algorithm>
#include <climits>
#include <vector>

#include "Classes/account/hero_stats.h"
#include "Classes/account/hiring.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/item_ids.h"

namespace {

std::vector<Reward::Entry>& entries() {
  static std::vector<Reward::Entry> all;
  return all;
}

float gainOf(const QZItem& item) { return static_cast<float>(item.getItemData()->gainable_amount); }

const Reward rewards[] = {
    Reward({.id = ID_REWARD_EXP_,
            .take =
                [](QZItem& item) {
                  // The amount is unsigned, so it is capped before the cast: 3000000000 becomes
                  // 2147483647 instead of a negative number.
                  playerHero().increaseEXP(static_cast<int>(std::min<unsigned>(item.getAmount(), INT_MAX)));
                  return true;
                }}),
    Reward(
        {.id = ID_HP_INCREASE_ITEM_, .take = [](QZItem& item) { return whoFights().increaseHP(gainOf(item)), true; }}),
    Reward(
        {.id = ID_MP_INCREASE_ITEM_, .take = [](QZItem& item) { return whoFights().increaseMP(gainOf(item)), true; }}),
};

}  // namespace

Reward::Reward(Entry entry) { entries().push_back(std::move(entry)); }

const Reward::Entry* Reward::find(const QZObjData& data) {
  // An entry with an id is compared by the id alone, and its type is ignored; only entries without
  // one match by type.
  return findIf(entries(),
                [&](const Entry& one) { return one.id ? one.id == static_cast<int>(data.id) : one.type == data.type; });
}
