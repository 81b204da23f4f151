#pragma once
#include <map>
#include <vector>

namespace server {

/// In points, by the goods' id.
extern const std::map<int, int> kPrices;
std::vector<int> soldIn(int shop);  ///< what the handbook says of that kind of shop: 1 is the town's, 4 the guild's
int priceInStore(int id);           ///< of what its shelves have

}  // namespace server
