/*
 * Shows the goods of the ghost town's shop in rows of two, under a head with the countdown and the
 * price of a refresh. The page keeps no copy of the shop's state: updateContent and showTime read
 * it from ghostShop(). Taps and the countdown send requests through ask, and the event of a
 * changed store list brings the new goods back into updateContent.
 */
#include "Classes/worldmap/ghost_town/ghost_shop_page.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/levels/ghost_town/ghost_shop.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr Size kList{384, 153}, kHead{384, 50};

}  // namespace

// --- Rows

Node* ShelfCell::show(const QZStoreItem& goods, int side) {
  constexpr float kPicture = 43, kGap = 4;
  constexpr Size kPriceTag{84, 20};
  // Leaves the gap out of both measures: a row 56 high gets items 52 high.
  const Size size{getContentSize().width / 2 - kGap, kHeight - kGap};
  Node* all = patch("frm_board_substrate.png", size);
  auto* picture = QZGiftCell::create(goods.getItem());
  picture->setScale(kPicture / picture->getContentSize().width);
  lay(*all, {{picture, at(kLeft, 6 + kPicture / 2)}});
  // A negative price means that there is none to show; a price of 0 is shown.
  if (goods.getCurrentPrice() >= 0) {
    auto* price = CostLine::create(goods.getCurrency());
    price->setNeeded(goods.getCurrentPrice(), goods.getOrignPrice());
    lay(*all, {{patch("img_white_bg.png", kPriceTag), at(56, size.height - 14).by(kLeft)},
               {price, at(58, size.height - 14).by(kLeft)}});
  }
  if (goods.isOnSale()) lay(*all, {{ui::picture("item_token_sale.png"), at(kTopLeft, 1, 0).by(kTopLeft)}});
  QZSingleButton* buy =
      element(button(side, "btn_common_green_s_3.png", goods.getCanBuy() ? "btn_text_buy.png" : "btn_text_buyed.png",
                     {}, {.titleOffset = {0, 2}, .grey = true}));
  // Goods that can't be bought keep their button, with another title and without a reaction to
  // taps.
  buy->setEnabled(goods.getCanBuy());
  lay(*all, {{buy, at(kBottomRight, -32, 16)}});
  // Spans the full half of the row, gap included, so that two halves fill the row exactly.
  Node* half = Node::create();
  half->setContentSize({size.width + kGap, size.height});
  lay(*half, {{all, at(kLeft).by(kLeft)}});  // the gap is to the right of the item
  return half;
}

// --- Page

bool GhostShopPage::init() {
  shelves_ = RecordList<ShelfCell>::create(kList);
  shelves_->onTap({this, &GhostShopPage::buy});
  Node* head = patch("frm_board_substrate.png", kHead);
  lay(*head, {{time_ = text("", {13, kLightBrown}), at(kLeft, 10, 9).by(kLeft)},
              {price_ = text("", {13, kLightBrown}), at(kLeft, 10, -9).by(kLeft)},
              {button(0, "btn_common_light_orange_s_3.png", "btn_text_refresh_o.png", {this, &GhostShopPage::refresh},
                      {{0, 2}}),
               at(kRight, -40)}});
  lay(*this, {{shelves_, at(10, 9)}, {head, at(10, 9 + kList.height).by(kBottomLeft)}});
  return true;
}

void GhostShopPage::onEnter() {
  Page::onEnter();
  observe(this, QZ_EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED, [this](Object*) { updateContent(); });
  // Ticks once a second, which both moves the countdown and notices when it has run out.
  schedule(&GhostShopPage::showTime, 1);
}

void GhostShopPage::updateContent() {
  shelves_->show(ShelfCell::rowsOf(ghostShop().getGoods()));
  const Cost& cost = ghostShop().getRefreshPrice();
  // A negative amount, or an item that can't be created, gives no currency, and the label shows
  // question marks.
  const Ref<QZItem> currency = cost.amount >= 0 ? createItemByID(cost.item) : nullptr;
  price_->setString("手动刷新价格：" + (currency ? std::to_string(cost.amount) + currency->getName() : "???") +
                    "（每日重置为最低价）");
  // Brings the time up to date at once instead of at the next tick.
  showTime(0);
}

void GhostShopPage::showTime(float) {
  // INT_MAX stands for an unknown time. It shows question marks and, being far above 1, starts no
  // request. Negative times are shown as 0.
  const time_t left = ghostShop().getRefreshRemainTime();
  time_->setString("自动刷新剩余时间：" +
                   (left == INT_MAX ? "???" : qzConvertSeceondsToStringFormat3(std::max<time_t>(left, 0))));
  if (left < 1) ask([] { return ghostShop().refreshIfDue(); });
}

void GhostShopPage::refresh(Object*) {
  ask([] { return ghostShop().requestToRefresh(); });
}

void GhostShopPage::buy(ShelfCell* shelf, int side) {
  // Looks the goods up before the request is made, so the closure doesn't hold the shelf.
  ask([goods = shelf->goodsAt(side)] { return ghostShop().requestToBuy(goods); });
}

void GhostShopPage::ask(const std::function<bool()>& request) { ui::ask(*this, request, showError); }
