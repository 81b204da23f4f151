#pragma once
#include <json/forwards.h>

// The scale of all rewards and prices that grow with the hero's level. Its unit is the win: what a hero gains by
// winning one level of its own strength. That takes about 75 seconds.

namespace server {

/// Returns how much of a currency a number of won levels is worth, rounded to two digits. `currency` is an item's id
/// such as ID_REWARD_SPIRIT_, `hero` the hero's level.
int convertWins(double wins, int currency, int hero);
/// Returns the amount from `convertWins` as a price or a reward.
Json::Value thingWorth(double wins, int currency, int hero);
/// Returns the enhancing stone that suits a hero's level. Five of them are worth about one win.
int chooseStone(int hero);

}  // namespace server
