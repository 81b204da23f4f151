/*
 * Prices services in points, sends their purchase and applies the result. A type selects a row of
 * kServices; a positive price in the server's list wins over the one in the row. requestToPurchase
 * checks the points, then sends the request together with a Service, which carries the callback
 * and save flags through to purchased. addTo puts the version of the price list into a request's
 * body.
 */
#include "Classes/paying/store_manager.h"

#include <utility>

#include "Classes/lib/account_interfaces.h"
#include "Classes/paying/prices.h"

namespace {

constexpr std::string_view TAG_REQUEST_PURCHASE = "REQUEST_PURCHASE";

constexpr int kNone = QZStoreManager::kNoPrice;

/// The services by type: id in the server's price list, and the price until the server has sent one.
constexpr struct {
  // Indexed by PURCHASE_DIRECTLY_TYPE, so the rows must keep the order of the enum: RESET_MAGIC is
  // 2 and finds {20001, 398}.
  int goods, price;
} kServices[] = {{20010, 198},   {20062, kNone}, {20001, 398},   {20002, 398},   {20003, 398},   {20004, 10},
                 {20005, 198},   {20006, 398},   {20007, 200},   {20008, 400},   {20009, 800},   {20015, 50},
                 {20017, 20},    {20037, 30},    {20096, kNone}, {20023, 100},   {30035, 500},   {20048, kNone},
                 {20051, kNone}, {20052, kNone}, {20053, kNone}, {20054, kNone}, {20055, kNone}, {20056, kNone},
                 {20084, kNone}, {20103, kNone}, {20104, kNone}, {20083, kNone}, {20106, kNone}, {20115, kNone},
                 {30036, kNone}, {30037, kNone}};
// Detects a missing or extra row, but not two swapped ones. It names the last enumerator, so it
// must change when a service is appended.
static_assert(std::size(kServices) == QZStoreManager::JUMP_FLOOR_FOR_SPIRIT + 1);

RequestSender::Body fieldsOf(QZStoreManager::PURCHASE_DIRECTLY_TYPE type) {
  return {{"goodsid", kServices[type].goods}};
}

}  // namespace

const std::vector<RequestType> QZStoreManager::kRequests = {
    {9, "buypurview", TAG_REQUEST_PURCHASE, Waits | ErrorTip | Spends, &QZStoreManager::purchased}};

/// A service that is being bought.
struct QZStoreManager::Service : Object {
  Callback<> effect;
  int saves;
};

int QZStoreManager::getPurchaseDirectlyPriceByType(PURCHASE_DIRECTLY_TYPE type) const {
  const auto& [goods, usual] = kServices[type];
  const int price = priceOf(goods);
  // A listed price of 0 counts as missing as well, and the row's own price applies.
  return price > 0 ? price : usual;
}

int QZStoreManager::getPrchaseDirectlyOriginPriceByType(PURCHASE_DIRECTLY_TYPE type) const {
  const int usual = usualPriceOf(kServices[type].goods);
  return usual > 0 ? usual : kNoPrice;
}

QZStoreManager::Price QZStoreManager::getPriceOf(PURCHASE_DIRECTLY_TYPE type, int times) const {
  const long long price = getPurchaseDirectlyPriceByType(type), usual = getPrchaseDirectlyOriginPriceByType(type);
  // Has to come before the multiplication: twice kNoPrice would differ from kNoPrice, and
  // isKnown() would take it for a real price.
  if (price == kNoPrice) return {};
  // Computed as long long, so that large counts don't overflow an int. Ten times a price of 800
  // without a usual price gives 8000 for both values.
  return {times * price, times * (usual == kNoPrice ? price : usual)};
}

std::string QZStoreManager::getPriceStringOfPurchaseDirectly(PURCHASE_DIRECTLY_TYPE type) const {
  const auto points = [](int price) { return std::to_string(price) + "点券"; };
  // Asks usualPriceOf directly, where 0 means no entry. A price of 150 with a usual price of 198
  // gives "150点券(原价:198点券)", equal prices just one number.
  const int price = getPurchaseDirectlyPriceByType(type), usual = usualPriceOf(kServices[type].goods);
  return usual > 0 && usual != price ? points(price) + "(原价:" + points(usual) + ")" : points(price);
}

bool QZStoreManager::canPay(PURCHASE_DIRECTLY_TYPE type) const {
  return affords(TAG_REQUEST_PURCHASE, {getPurchaseDirectlyPriceByType(type)}, fieldsOf(type));
}

bool QZStoreManager::requestToPurchase(PURCHASE_DIRECTLY_TYPE type, Callback<> effect, int saves) {
  if (!canPay(type)) return false;
  auto* service = fresh<Service>();
  service->effect = std::move(effect);
  service->saves = saves;
  return buy(TAG_REQUEST_PURCHASE, {getPurchaseDirectlyPriceByType(type)}, fieldsOf(type), service);
}

void QZStoreManager::addTo(Json::Value& body) { body["priceversion"] = getPriceVersion(); }

void QZStoreManager::purchased(const Json::Value&, Service* service) {
  post(QZ_EVENT_PURCHASE_FINISHED);
  service->effect();
  // The effect has already run, so the upload contains what it changed. With saves at 0 nothing is
  // flagged or uploaded here.
  if (!service->saves) return;
  savedGame().setSaveFlag(static_cast<SavedGame::SAVE_FLAG>(service->saves));
  savedGame().needShowSaveTip(false);
  savedGame().sendUserDataToServer("PURCHASE_SAVED");  // in the background
}

bool QZStoreManager::prophaseHandleAllError(const QZError* error) {
  // Listeners hear of the failure before the base class handles the error; its result is returned
  // unchanged.
  post(QZ_EVENT_PURCHASE_FAILED, const_cast<QZError*>(error));
  return Feature::prophaseHandleAllError(error);
}
