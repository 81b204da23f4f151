#pragma once
#include <map>
#include <vector>

namespace server {

/// Prices by the goods' id, in points unless prices.cpp names another currency.
extern const std::map<int, int> kPrices;
std::vector<int> soldIn(int shop);  ///< ids of a shop's goods, by the handbook; shop 1 is the town's, 4 the guild's
int priceInStore(int id);           ///< in points, in the town's store

}  // namespace server
