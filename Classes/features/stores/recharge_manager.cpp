#include "Classes/features/stores/recharge_manager.h"

#include "Classes/account/player.h"
#include "Classes/app/notices.h"
#include "Classes/features/kept.h"
#include "Classes/features/stores/recharge_alert_controller.h"
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/shell/carriers.h"
#include "Classes/net/waits.h"
#include "Classes/ui/layout/ask.h"
#include "engine/files/disk.h"
#include "engine/files/settings.h"
#include "engine/stage/director.h"

namespace {

constexpr std::string_view TAG_REQUEST_RECHARGE = "REQUEST_RECHARGE", TAG_REQUEST_POINT = "REQUEST_POINT",
                           TAG_REQUEST_MONTH_CARD_ORDER_IF_SUCCESS = "REQUEST_MONTH_CARD_ORDER_IF_SUCCESS",
                           TAG_REQUEST_RECHARGE_BOARD_INFO = "REQUEST_RECHARGE_BOARD_INFO";

/// Posted only at the end of a payment. Any other event would end the waiting indicator too early.
constexpr std::string_view kPaymentEnded = "PAYMENT_ENDED";

/// In seconds. Without a result by then, the waiting indicator ends, and the server is asked whether the points have
/// arrived.
constexpr float kLongestPayment = 600;

/// Settings on the device, since the game may end meanwhile: the role of a payment whose result isn't known yet, and
/// its order if it is for the monthly card.
constexpr std::string_view kPayer = "PaymentRole", kOrder = "PaymentOrder";

void forgetPayment() { settings().setInt(kPayer, 0); }

constexpr const char* kOnItsWay = "充值结果确认中，若2分钟后仍未到账请联系客服！";

constexpr QZRechargeManager::Product kProducts[] = {{5, 500},   {10, 1050}, {15, 1600}, {18, 1900},
                                                    {25, 2700}, {30, 3300}, {20, 2000}};

const GameManager hears({.init = {GameManager::usual, [] { QZRechargeManager::sharedManager(); }}});

}  // namespace

// An order isn't a transaction, because sending it again would mean another payment.
const std::vector<RequestType> QZRechargeManager::kRequests = {
    {7, "order", TAG_REQUEST_RECHARGE, OwnEnd, &QZRechargeManager::ordered, "获取订单号失败，请联系客服 "},
    {QZ_ACTION_POINT, TAG_REQUEST_POINT, Background, &QZRechargeManager::pointsReceived},
    {58, "orderpolling", TAG_REQUEST_MONTH_CARD_ORDER_IF_SUCCESS, Background,
     &QZRechargeManager::_handleMonthCardOrderIfSuccessResponse},
    {137, "rechargeinfo", TAG_REQUEST_RECHARGE_BOARD_INFO, ErrorTip, &QZRechargeManager::boardInfoReceived}};

/// Observes the result from the start, since a payment counts even if the game was restarted meanwhile.
bool QZRechargeManager::init() {
  events().observe(this, "EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS",
                   &QZRechargeManager::_handleBroltKestRechargeSuccessful);
  events().observe(this, "EVENT_BROLTKEST_SDK_RECHARGE_FAILED", &QZRechargeManager::_handleBroltKestRechargeFailed);
  director().getScheduler()->once(0, this, &QZRechargeManager::followLastPayment);
  return true;
}

std::span<const QZRechargeManager::Product> QZRechargeManager::getProducts() { return kProducts; }

std::string QZRechargeManager::getProuductHumanReadableDescByIdx(int product) {
  constexpr int kMany = 10'000;
  const auto [amount, points] = kProducts[product];
  const bool isRound = points % kMany == 0;
  return std::to_string(amount) + "元=券" + (isRound ? std::to_string(points / kMany) + "万 " : std::to_string(points));
}

// --- Payments

QZRechargeManager::Begun QZRechargeManager::requestToRecharge(int product) {
  if (payment_) return ui::showTip(kOnItsWay), notNow;
  if (!QZRechargeAlertController::getInstance()->isPlayerKnown()) return identifyFirst;
  if (product == kMonthCard && !canRenewalMontCard()) return notNow;
  constexpr int kFen = 100;
  const auto [amount, points] = kProducts[product];
  payment_ = make<Waiting>();
  notices().startWaitingUntilEventCome(kPaymentEnded);
  director().getScheduler()->once(kLongestPayment, this, &QZRechargeManager::giveUp);
  sendRequest(TAG_REQUEST_RECHARGE, {{"amount", amount * kFen}, {"point", points}}, box(product));
  return begun;
}

bool QZRechargeManager::canRenewalMontCard() const {
  if (!unconfirmed_.number.empty()) return ui::refuse(kOnItsWay);
  const QZMonthCardInfo* card = welfare().getMonthCardInfo();
  if (!card) ui::showTip("月卡信息获取失败");
  return !card || card->getMonthCardState() != QZMonthCardInfo::ACTIVE || ui::refuse("剩余3天才能续费！");
}

bool QZRechargeManager::ordered(const Json::Value& reply, Box<int>* product) {
  const long long order = getLongValueFromJson(reply["orderId"], 0);
  if (order <= 0) return false;
  const std::string number = std::to_string(order);
  monthCard_ = product->value == kMonthCard ? number : "";
  settings().setText(kOrder, monthCard_);
  settings().setInt(kPayer, savedGame().getCurrentNumRid());
  disk().afterwards([manager = Weak(this), kind = product->value, number] {
    if (!manager || qzRechargeBrolt(kind, number)) return;
    ui::showTip("充值失败, 请联系客服 ");
    manager->_handleBroltKestRechargeFailed(nullptr);
  });
  return true;
}

void QZRechargeManager::stopWaiting() {
  director().getScheduler()->cancel(this, &QZRechargeManager::giveUp);
  payment_ = nullptr;
  monthCard_.clear();
  events().post(kPaymentEnded);
}

bool QZRechargeManager::prophaseHandleAllError(const QZError* error) {
  const std::string& tag = error->getErrorTag();
  if (tag == TAG_REQUEST_RECHARGE) {
    ui::showTip(error->getDesc().empty() ? "获取订单号失败，请联系客服 " : error->getDesc());
    stopWaiting();
  }
  if (tag == TAG_REQUEST_MONTH_CARD_ORDER_IF_SUCCESS) pollAgain();
  return Feature::prophaseHandleAllError(error);
}

void QZRechargeManager::errorHandledElsewhere(const QZError* error) {
  if (error->getErrorTag() == TAG_REQUEST_RECHARGE) stopWaiting();
}

// --- After a payment

/// Checks the result of a payment during which the game ended, so that the player doesn't pay twice.
void QZRechargeManager::followLastPayment(float) {
  const auto payer = settings().getInt(kPayer);
  if (payment_ || !payer || payer != savedGame().getCurrentNumRid()) return;
  monthCard_ = settings().getText(kOrder);
  _handleBroltKestRechargeSuccessful(nullptr);
}

void QZRechargeManager::_handleBroltKestRechargeSuccessful(Object*) {
  const std::string card = monthCard_;
  stopWaiting();
  lookForPoints();
  if (card.empty()) return;
  unconfirmed_ = {card, qzGetServerNow()};
  _requestMonthCardOrderIfSuccess(0);
}

void QZRechargeManager::_handleBroltKestRechargeFailed(Object*) {
  forgetPayment();
  stopWaiting();
}

/// Requests the points now and some seconds later, since the payment service may inform the server with a delay.
void QZRechargeManager::lookForPoints() {
  constexpr float kLater = 10;
  player().setIsPointOverdue(true);
  welfare().forgetMonthCardInfo();
  look(false);
  director().getScheduler()->schedule(this, &QZRechargeManager::lookAgain, {.interval = kLater});
}

/// A request for the player's points.
struct QZRechargeManager::Look : Object {
  long long before = 0;
  bool isLast = false;
};

void QZRechargeManager::look(bool isLast) {
  auto* look = fresh<Look>();
  look->before = player().getPoints();
  look->isLast = isLast;
  sendRequest(TAG_REQUEST_POINT, {}, look);
}

/// Reads the points. Marks them as up to date if they have increased, or if this was the last request.
void QZRechargeManager::pointsReceived(const Json::Value& reply, Look* last) {
  if (player().getPoints() != last->before) return look(last->isLast);  // the player has spent points since
  const long long points = getLongValueFromJson(reply["point"], last->before);
  player().setPoints(points);
  if (last->isLast) director().getScheduler()->cancel(this, &QZRechargeManager::lookAgain);
  if (last->isLast && !payment_ && unconfirmed_.number.empty()) forgetPayment();
  if (!player().getIsPointOverdue() && points == last->before) return;
  if (player().getIsPointOverdue() && points > last->before) ui::showTip("充值成功！ ");
  if (last->isLast || points > last->before) player().setIsPointOverdue(false);
  Kept::expireAll();
  post(QZ_EVENT_MONTH_CARD_RECHARGE_END);
}

// --- Monthly card

void QZRechargeManager::_requestMonthCardOrderIfSuccess(float) {
  sendRequest(TAG_REQUEST_MONTH_CARD_ORDER_IF_SUCCESS, {{"oid", unconfirmed_.number}});
}

void QZRechargeManager::_handleMonthCardOrderIfSuccessResponse(const Json::Value& reply) {
  if (getIntValueFromJson(reply["state"], 0) == 0) return pollAgain();
  unconfirmed_ = {};
  lookForPoints();
}

void QZRechargeManager::pollAgain() {
  constexpr int kEvery = 5, kTimeout = 120;  // in seconds
  if (qzGetServerNow() - unconfirmed_.since <= kTimeout)
    return director().getScheduler()->once(kEvery, this, &QZRechargeManager::_requestMonthCardOrderIfSuccess);
  unconfirmed_ = {};
  lookForPoints();
}

bool QZRechargeManager::requestRechargeBoardInfo() { return sendRequest(TAG_REQUEST_RECHARGE_BOARD_INFO); }

void QZRechargeManager::boardInfoReceived(const Json::Value& reply) { welfare().refreshMonthCardInfo(reply); }
