/*
 * Buys a service for points: it finds the price, checks the balance and sends the request. The
 * price travels with the request in a box, so purchased can work out the new balance when the
 * reply comes. Success and failure are announced as events.
 */
#include "Classes/account/store_manager.h"

#include "Classes/account/player.h"
#include "Classes/account/prices.h"
#include "Classes/lib/json.h"

namespace {

constexpr std::string_view TAG_REQUEST_PURCHASE = "REQUEST_PURCHASE";

constexpr struct {
  QZStoreManager::PURCHASE_DIRECTLY_TYPE type;
  int goods, price;  ///< this price holds until the server names one
} kServices[] = {{QZStoreManager::REVIVE_IN_BATTLE, 20005, 198}};

// Every type passed in needs a row in kServices, because the result of the search is used without
// a check.
const auto& serviceOf(QZStoreManager::PURCHASE_DIRECTLY_TYPE type) {
  return *std::find_if(std::begin(kServices), std::end(kServices), [&](auto& row) { return row.type == type; });
}

}  // namespace

const std::vector<Ask> QZStoreManager::kAsks = {{QZ_ACTION_BUY_PURVIEW, TAG_REQUEST_PURCHASE,
                                                 UserData | Saves | Waits | ErrorTip | Once,
                                                 &QZStoreManager::purchased}};

int QZStoreManager::getPurchaseDirectlyPriceByType(PURCHASE_DIRECTLY_TYPE type) const {
  const auto& service = serviceOf(type);
  const int price = priceOf(service.goods);
  // A price of zero or less counts as not yet known, and the one in the table, such as 198, is
  // used.
  return price > 0 ? price : service.price;
}

bool QZStoreManager::requestToPurchase(PURCHASE_DIRECTLY_TYPE type) {
  const int price = getPurchaseDirectlyPriceByType(type);
  const QZPlayer& player = *QZPlayer::player();
  // Too few points refuse the purchase only while the balance isn't overdue; otherwise the request
  // goes out.
  if (!player.getIsPointOverdue() && player.getPoints() < price) return false;
  return ask(TAG_REQUEST_PURCHASE, {{"goodsid", serviceOf(type).goods}, {"priceversion", getPriceVersion()}},
             box(price));
}

void QZStoreManager::purchased(const Json::Value& reply, Box<int>* price) {
  QZPlayer* player = QZPlayer::player();
  // The balance in the reply wins. Without one, the price is taken off here: 500 points less 198
  // leave 302.
  player->setPoints(getLongValueFromJson(reply["point"], player->getPoints() - price->value));
  events().post(QZ_EVENT_PURCHASE_FINISHED);
}

bool QZStoreManager::prophaseHandleAllError(const QZError* error) {
  // The event goes out before the common error handling, whose result is returned.
  events().post(QZ_EVENT_PURCHASE_FAILED, const_cast<QZError*>(error));
  return Feature::prophaseHandleAllError(error);
}
