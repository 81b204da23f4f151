/*
 * Sells six products and the month card in one window. `init` builds everything in the state of a
 * player without a card, since the card's data may not be there yet. On entering, the data is
 * requested if it is unknown, and `_updateMonthCardInfo` then sets the buttons and the days left.
 * Purchases of both sorts pass through `buy`, which decides whether the window closes.
 */
#include "Classes/boards/stores/recharge_block.h"
#include "Classes/features/stores/recharge_manager.h"
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// The board that sells points and the month card for money. It closes when a payment starts.
class QZRechargeTransLayer final : public QZAlertFrameLayer {
 public:
  static QZRechargeTransLayer* create() { return make<QZRechargeTransLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  Node* monthCardStrip();
  void buy(int product);
  void _updateMonthCardInfo();

  Ref<Label> daysLeft_;
  // Both stand at the same place, so one of them must be hidden at any time.
  Ref<QZSingleButton> buyCard_, renewCard_;
};

const Board registration({.kind = BOARD_RECHARGE, .create = QZRechargeTransLayer::create, .sign = "btn_recharge.png"});

constexpr Size kFrame{420, 300}, kStrip{356, 45};
/// The products in the order of their places: two in each row, from the bottom up.
constexpr int kShelf[] = {4, 5, 2, 3, 0, 1};

std::string daysLeft(int days) { return "剩余领取天数：" + std::to_string(days) + "天"; }

}  // namespace

bool QZRechargeTransLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  QZSprite* belt = picture("title_color_belt.png");
  lay(*belt, {{picture("tarn_recharge_tittle.png"), at(kCentre, 0, 8)}});
  lay(getWindowNode(), {{belt, at(kTop, 0, -18)}, {monthCardStrip(), at(kTop, 0, -61)}});
  int place = 0;
  // The remainder of the place gives the column and the quotient the row, counted from the bottom.
  // Product 0 has place 4, so it stands in the left column of the third row, at (29, 25 + 2 * 62)
  // = (29, 149).
  for (const int product : kShelf) {
    const Point step{static_cast<float>(place % 2) * 181, static_cast<float>(place / 2) * 62};
    lay(getWindowNode(), {{QZRechargeBlockSprite::create(product, {this, &QZRechargeTransLayer::buy}),
                           at(29 + step.x, 25 + step.y).by(kBottomLeft)}});
    ++place;
  }
  return true;
}

Node* QZRechargeTransLayer::monthCardStrip() {
  // The price and the points in the offer come from the product table, while the 300 points a day
  // are fixed in the text.
  const auto [amount, points] = QZRechargeManager::getProducts()[QZRechargeManager::kMonthCard];
  const std::string offer =
      "买" + std::to_string(amount) + "元月卡，获得" + std::to_string(points) + "点券并福利处每日领取300点券";
  // Both buttons use this handler: renewing is the same purchase as buying the card for the first
  // time.
  const auto buyCard = [this](Object*) { buy(QZRechargeManager::kMonthCard); };
  buyCard_ = smallButton(6, "btn_common_green_s_3.png", "btn_text_buy_month_card_green.png", buyCard);
  renewCard_ = smallButton(7, "btn_common_green_s_3.png", "btn_text_renewal_month_card_green.png", buyCard);
  // Until the state of the card is known, the strip offers to buy one and shows 0 days.
  renewCard_->setVisible(false);
  Node* strip = patch("frm_board_substrate.png", kStrip);
  lay(*strip, {{picture("icon_month_card.png"), at(kCentre, -153, 0)},
               {text(offer, {12}), at(kCentre, -116, 7).by(kLeft)},
               {daysLeft_ = text(daysLeft(0), {12}), at(kCentre, -116, -9).by(kLeft)},
               {buyCard_, at(kCentre, 145, -10)},
               {renewCard_, at(kCentre, 145, -10)}});
  return strip;
}

void QZRechargeTransLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  ask(
      *this, [] { return !welfare().getMonthCardInfo() && recharge().requestRechargeBoardInfo(); },
      [this](const QZError*) { _updateMonthCardInfo(); }, IfNothingSent::callNow);
}

void QZRechargeTransLayer::_updateMonthCardInfo() {
  const QZMonthCardInfo* card = welfare().getMonthCardInfo();
  if (!card) return;
  // NONE shows the buy button. ACTIVE shows the renewal in grey, and any other state shows it in
  // its normal colour.
  const int state = card->getMonthCardState();
  buyCard_->setVisible(state == QZMonthCardInfo::NONE);
  renewCard_->setVisible(state != QZMonthCardInfo::NONE);
  renewCard_->setGray(state == QZMonthCardInfo::ACTIVE);  // looks disabled, but a tap explains why
  daysLeft_->setString(daysLeft(card->getMonthCardLeftTime()));
}

void QZRechargeTransLayer::buy(int product) {
  // The window stays only if the answer is `notNow`, so the player can try again or pick something
  // else.
  if (recharge().requestToRecharge(product) != QZRechargeManager::notNow) closeWindow();
}
