/*
 * Registers one purchase, three pieces of an item. The goods are built with their price on the
 * spot, so nothing has to be prepared or loaded.
 */
#include "Classes/features/stores/shops.h"

#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kStone = 502125, kPrice = 20;

const Transactions transactions = {{"goods", {}, nullptr, [](Node&) {
                                      const Ref<QZStoreItem> goods = QZStoreItem::create(kStone);
                                      goods->setCurrentPrice(kPrice);
                                      return std::string(shops().requestToBuy(*goods, 3) ? "" : "can't buy");
                                    }}};

}  // namespace
