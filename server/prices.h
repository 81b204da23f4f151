#pragma once
#include <map>

namespace server {

/// In points, by the goods' id.
extern const std::map<int, int> kPrices;

}  // namespace server
