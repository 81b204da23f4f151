/*
 * Works out what a number of wins is worth in a currency at the hero's level. A straight line
 * between two table points gives one win, which is multiplied and then rounded to two leading
 * digits.
 */
#include "server/wins.h"

#include <algorithm>
#include <cmath>

#include "Classes/lib/item_ids.h"
#include "server/action.h"

namespace server {
namespace {

/// The worth of one win in a currency: the amounts at two levels of the hero. In between it changes evenly.
struct Worth {
  int currency, level, amount, laterLevel, laterAmount;
};
constexpr Worth kWorths[] = {{ID_REWARD_SPIRIT_, 1, 3000, 10, 6000},  // as "spirit" in content/world/yardstick.json
                             {ID_REWARD_SPIRIT_, 10, 6000, 90, 40'000}, {ID_POINT_, 1, 50, 90, 50},
                             {ID_REWARD_AURA_, 1, 1700, 90, 1700},      {ID_GUILD_CONTRIBUTION_, 1, 200, 90, 200},
                             {ID_EXPLOITS_, 1, 13, 90, 13 * 90},        {ID_GHOST_COIN_, 1, 7, 90, 7}};

// The last row whose start the hero has reached wins, and the first row of a currency also serves
// below its start. A hero of level 5 gets 3000 + 3000 * 4 / 9 = 4333 spirit.
double oneWin(int currency, int hero) {
  const Worth* found = nullptr;
  for (const Worth& worth : kWorths)
    if (worth.currency == currency && (!found || hero >= worth.level)) found = &worth;
  if (!found) return NAN;
  const auto& [id, level, amount, laterLevel, laterAmount] = *found;
  return amount + double(laterAmount - amount) * (std::max(hero, 1) - level) / (laterLevel - level);
}

}  // namespace

int convertWins(double wins, int currency, int hero) {
  const double exact = wins * oneWin(currency, hero);
  // An unknown currency makes this NaN, which fails the comparison as well.
  if (!(exact > 0)) return 0;
  // For 4333 the unit is 100, which gives 4300; below 100 the unit stays 1.
  const double unit = std::pow(10, std::max(0., std::floor(std::log10(exact)) - 1));
  return std::max(1, static_cast<int>(std::lround(exact / unit) * std::lround(unit)));
}

Json::Value thingWorth(double wins, int currency, int hero) {
  return thing(currency, convertWins(wins, currency, hero));
}

int chooseStone(int hero) {
  constexpr int kSmallest = 502123, kLevels = 20, kLargerOnes = 4;
  return kSmallest + std::min(hero / kLevels, kLargerOnes);
}

}  // namespace server
