/*
 * Buys two stones from a store item made by hand, and measures the gain by their amount in the
 * bag.
 */
#include "Classes/features/stores/shops.h"
#include "Classes/items/bag/bag.h"
#include "tests/account/gains/gain.h"

namespace {

constexpr int kStone = 502122;

const Gains gains = {{"bought stones",
                      [] {
                        // Holds the item until the request has been made.
                        const Ref<QZStoreItem> stone = QZStoreItem::create(kStone);
                        stone->setCurrentPrice(20);
                        shops().requestToBuy(*stone, 2);
                      },
                      [] {
                        // Before the first purchase the bag may have none, which counts as 0.
                        const QZItem* stones = bag().anyItemByDataID(kStone);
                        return static_cast<long long>(stones ? stones->getAmount() : 0);
                      },
                      true}};

}  // namespace
