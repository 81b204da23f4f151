/*
 * One deed, which builds an item of the shop by hand, sets its price to 20 and asks for three of
 * it.
 */
#include "Classes/features/stores/shops.h"

#include "tests/deeds/deed.h"

namespace {

constexpr int kStone = 502125, kPrice = 20;

const Deeds deeds = {{"goods", {}, nullptr, [](Node&) {
                        const Ref<QZStoreItem> goods = QZStoreItem::create(kStone);
                        goods->setCurrentPrice(kPrice);
                        return std::string(shops().requestToBuy(*goods, 3) ? "" : "can't buy");
                      }}};

}  // namespace
