#pragma once
#include <map>

namespace server {

/// In points, by the goods' id.
extern const std::map<int, int> kPrices;
int priceInStore(int id);  ///< of what its shelves have

}  // namespace server
