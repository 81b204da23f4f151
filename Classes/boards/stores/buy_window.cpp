/*
 * Lets the player choose an amount and buys through the functions of a Sale, so the window itself
 * does not depend on one kind of shop. The slider drives countChanged(), which derives the price
 * and the shortage mark from the goods. confirm() checks the bag, sends the request and ends in
 * finish(), or in askAgain() if the prices have changed. A lesson goes straight to finish().
 * quickBuy() requests the price first and opens the window if that succeeds.
 */
#include "Classes/boards/stores/buy_window.h"

#include <algorithm>

#include "Classes/app/game_states.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/features/stores/shops.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/error.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/values/amount_slider.h"
#include "engine/controls/slider.h"

using namespace ui;

namespace {

constexpr Size kWindow{304, 263}, kPaper{262, 137};

std::string describe(const QZStoreItem& goods) {
  const std::string words = goods.getItem()->getIntroduction();
  // Goods without an introduction get the limited sale text if their stock is limited; with
  // unlimited stock the description stays empty.
  return words.empty() && goods.getStock() != QZStoreItem::kUnlimited ? "限时抢购！ " : words;
}

/// Returns whether the item has a duration. Another purchase extends it, unless it is "forever" (category 6).
bool canBeProlonged(const QZStoreItem& goods) { return 1 <= goods.getCategory() && goods.getCategory() <= 6; }

}  // namespace

bool BuyWindow::init(const Sale& sale) {
  // The base window must be initialised first, because the parts below are laid on its background.
  if (!sale.goods || !init(kWindow, {})) return false;
  sale_ = sale;
  const QZStoreItem& goods = *sale.goods;
  Node* icon = CostLine::iconOf(goods.getCurrency());
  // With the usual limit of 10, a stock of 25 gives 10, a stock of 3 gives 3, and a stock of 0
  // still gives 1. `sale.most` must be at least 1 for the clamp to be valid.
  const int most = std::clamp(goods.getStock(), 1, sale.most);
  slider_ = createAmountSlider(most, most);
  slider_->onChange({this, &BuyWindow::countChanged});
  lay(*getBackground(),
      {{patch("frm_board_substrate.png", kPaper), at(152, 149)},
       {text(goods.getNameWithDays(), {18}), at(kCentre, 0, 92).by(kBottom)},
       {text(describe(goods), {.size = 13, .color = kLightBrown, .width = 216, .align = HorizontalAlignment::left}),
        at(kCentre, -106, 55).by(kLeft)},
       {patch("lab_coupon_info_bg.png", {135, 25}), at(kLeft, 29, 7).by(kLeft)},
       {text("价格:", {15}), at(kLeft, 36, 7).by(kLeft)},
       {icon, at(kLeft, 75, 7).by(kLeft)},
       {price_ = text("", {.size = 17, .color = kLightBrown}), at(kLeft, 102, 7).by(kLeft)},
       {short_ = text(Bag::shortageOf(goods.getCost()), {.size = 15, .color = kRed}), at(kCentre, 20, 7).by(kLeft)},
       {count_ = text("", {15}), at(36, 92).by(kBottomLeft)},
       {slider_, at(kCentre, -20, -31).by(kLeft)},
       {button(CANCEL, "btn_common_orange_s.png", "btn_text_cancel.png", [this](Object*) { close(true); }, {{0, 4}}),
        at(117, 37)},
       {button(CONFIRM, "btn_common_green_s.png", "btn_text_confirm.png", {this, &BuyWindow::confirm}, {{0, 4}}),
        at(187, 37)}});
  if (canBeProlonged(goods))
    lay(*getBackground(), {{text("重复购买可续时 ", {.size = 13, .color = kRed}), at(kBottom, 0, 77).by(kTop)}});
  // Fills the labels that were created empty, and so needs the slider and all three labels to
  // exist.
  countChanged();
  return true;
}

int BuyWindow::getPurchaseCount() const { return static_cast<int>(slider_->getValue()); }

void BuyWindow::countChanged(Object*) {
  const Cost cost = sale_.goods->getCost(getPurchaseCount());
  count_->setString("购买数量:" + std::to_string(getPurchaseCount()));
  price_->setString(std::to_string(cost.amount));
  // A lesson costs nothing, so the shortage is not shown even if the player has too little.
  short_->setVisible(!sale_.isLesson && !bag().has(cost));
}

Node* BuyWindow::getConfirmButton() const {
  // Finds the button by the tag given in init(), so it works only after that.
  return static_cast<QZSingleButton*>(getBackground()->getChildByTag(CONFIRM))->getCore();
}

void BuyWindow::confirm(Object*) {
  if (sale_.isLesson) return finish();
  const Cost cost = sale_.goods->getCost(getPurchaseCount());
  // The slider does not stop the player from choosing more than they can pay for, so the cost is
  // checked here. On a shortage no request is sent and the window stays open for a smaller amount.
  if (!bag().has(cost)) return bag().tellShortage(cost);
  ask(
      *this, [this] { return sale_.buy(getPurchaseCount()); },
      [this](const QZError* error) {
        if (!error) return finish();
        // Other errors are not handled here and leave the window open, so the player can try again
        // or cancel.
        if (error->getActionErrorCode() == codes::pricesChanged) askAgain();
      });
}

void BuyWindow::finish() {
  showSuccess("购买成功！ ");
  close(true);
  sale_.bought();
}

/// Shows the new price after a change, so that the player can confirm again.
void BuyWindow::askAgain() {
  if (!sale_.askPrice) return close(true);
  // If the request fails, the window closes, because the price it shows is known to be outdated.
  // Otherwise countChanged() reads the price from the goods again and keeps the chosen amount.
  ask(*this, sale_.askPrice, [this](const QZError* error) { error ? close(true) : countChanged(); });
}

Sale saleOf(const Ref<QZStoreItem>& goods, Callback<> bought) {
  return {.goods = goods,
          .buy = [goods](int count) { return shops().requestToBuy(*goods, count); },
          .bought = std::move(bought),
          .askPrice = [goods] { return shops().requestPrice(goods); }};
}

void quickBuy(Node& board, int thing, Callback<> bought) {
  if (gameStates().currentGameScene()) return showTip("战斗中不能购买道具哦~");
  const Ref<QZStoreItem> goods = QZStoreItem::create(thing);
  if (!goods) return;
  ask(
      board, [&] { return shops().requestPrice(goods); },
      [&board, goods, bought](const QZError* error) {
        if (error) return;
        showOver(board, BuyWindow::create(saleOf(goods, bought)));
      });
}
