/*
 * Shows the offers of a timed sale in rows of two and lets players buy them while the sale is
 * running. The data lives in the manager behind timeLimitedStore(): the board sends a request
 * through ask(), and the answer leads to update(), which rebuilds the texts and rows from the
 * manager. A clock repeats the rebuild when the state of the sale changes. A tap on an offer goes
 * to buy(), which checks state and stock again before it opens the purchase window.
 */
#include "Classes/account/player.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/boards/stores/goods_look.h"
#include "Classes/boards/stores/goods_row.h"
#include "Classes/features/stores/time_limited_store_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/boards/show_over.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

/// A row with two offers of the sale.
struct QZTimeLimitedListCell : GoodsRow<2> {
  static constexpr float kHeight = 85;

 protected:
  Node* show(const QZStoreItem& offer, int place) override;
};

/// The sale for a limited time. Before and after it, players can see the offers but not buy them.
class QZTimeLimitedStoreBoardLayer final : public GoldBoard {
 public:
  static QZTimeLimitedStoreBoardLayer* create() { return make<QZTimeLimitedStoreBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void ask(bool (QZTimeLimitedStoreManager::*request)());
  void update();
  void watchClock(float);
  void refresh(Object*);
  void buy(QZTimeLimitedListCell* row, int place);

  Ref<RecordList<QZTimeLimitedListCell>> list_;
  Ref<Label> words_;
  Ref<QZSingleButton> refresh_;
  // The state for which the rows were last built. update() writes it and watchClock() compares
  // against it.
  QZTimeLimitedStoreManager::State shown_ = QZTimeLimitedStoreManager::NOT_STARTED;
};

const Board registration({.kind = BOARD_TIME_LIMITED_STORE,
                          .create = QZTimeLimitedStoreBoardLayer::create,
                          .sign = "btn_time_limited_store.png",
                          .isOpen = [](std::string*) {
                            // Both conditions must hold for the board to count as open. A board
                            // that is already on screen stays there when the sale ends, and its
                            // rows turn grey.
                            return player().isTimeLimitedEventOpen() && !timeLimitedStore().isKnownToBeOver();
                          }});

constexpr Size kList{385, 185};

Node* glow() {
  QZSprite* light = glowOf("btn_right_corner_recharge.png", 2);
  light->setScale(1.05f);
  return light;
}

}  // namespace

// --- A row with two offers

Node* QZTimeLimitedListCell::show(const QZStoreItem& offer, int place) {
  constexpr float kText = 12, kPicture = 46;
  Node* card = picture("frm_time_limited_cell_bg.png");
  QZSprite* ornament = picture("frm_time_limited_cell_decorate.png");
  ornament->setScale(.8f);
  auto* thing = QZGiftCell::create(offer.getItem(), {.ground = "frm_time_limited_item_cell_bg.png", .hasPlate = true});
  // A single piece gets the number 0 instead of 1; larger amounts are passed as they are.
  thing->setGiftNum(offer.getAmount() > 1 ? static_cast<int>(offer.getAmount()) : 0);
  // Brings the cell to a width of 46 whatever its picture measures: at a width of 92 the scale is
  // 0.5.
  thing->setScale(kPicture / thing->getContentSize().width);
  thing->showImprovements();
  auto* buy = element(
      QZSingleButton::createWithDarkenSelectedEffect(place, picture("time_limited_store_buy_btn.png"), nullptr));
  // The button is only greyed, not disabled, so that a tap still reaches buy(), which tells the
  // player the reason. The state is read while the card is built, which is why the rows must be
  // rebuilt when it changes.
  buy->setGray(timeLimitedStore().getEventState() != QZTimeLimitedStoreManager::RUNNING || offer.getStock() < 1);
  lay(*card, {{ornament, at(kTopRight, -20, -21)},
              {thing, at(38, 40)},
              {CostLine::iconOf(offer.getCurrency()), at(74, 58).by(kLeft)},
              {text(std::to_string(offer.getCurrentPrice()), {kText}), at(103, 58).by(kLeft)},
              {buy, at(kBottom, 20, 16)}});
  // Offers with unlimited stock show no stock line.
  if (offer.getStock() != QZStoreItem::kUnlimited)
    lay(*card, {{text("库存：" + std::to_string(offer.getStock()), {kText}), at(76, 38).by(kLeft)}});
  return card;
}

// --- The board

void QZTimeLimitedStoreBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_time_limited_store_board/layer_time_limited_store_board.plist");
}

bool QZTimeLimitedStoreBoardLayer::init() {
  if (!GoldBoard::init()) return false;
  list_ = RecordList<QZTimeLimitedListCell>::create(kList);
  list_->onTap({this, &QZTimeLimitedStoreBoardLayer::buy});
  Node* plate = picture("frm_limited_time_bg.png");
  words_ = text("", {14});
  lay(*plate, {{words_, at(kLeft, 8).by(kLeft)}});
  refresh_ =
      button(1, "frm_btn_refresh_store_list.png", "", {this, &QZTimeLimitedStoreBoardLayer::refresh}, {.grey = true});
  QZSprite* corner = picture("btn_right_corner_recharge.png");
  lay(*corner, {{glow(), at(kCentre)}});
  constexpr float kSmall = .8f;
  // Half the width after scaling, used to move the button's centre in from the right edge. A
  // picture 100 wide gives 40, so the button ends exactly at the edge.
  const float half = corner->getContentSize().width / 2 * kSmall;
  auto* recharge =
      QZSingleButton::createWithDarkenSelectedEffect(2, corner, nullptr, [this](Object*) { goToRecharge(*this); });
  recharge->setScale(kSmall);
  lay(*this, {{picture("title_time_limited_store.png"), atDesign(240, 292)},
              {plate, atDesign(172, 250)},
              {refresh_, atDesign(352, 250)},
              {list_, atDesign(28, 38).by(kBottomLeft)},
              {recharge, at(kRight, -half).by(kCentre)}});
  return true;
}

void QZTimeLimitedStoreBoardLayer::onEnter() {
  GoldBoard::onEnter();
  // Checks once a second, so the rows can lag behind the sale by about that long.
  schedule(&QZTimeLimitedStoreBoardLayer::watchClock, 1);
  ask(&QZTimeLimitedStoreManager::fetchTimeLimitedStoreItemListFromServer);
}

// Sends one of the manager's requests, given as a pointer to its method, and redraws the board
// afterwards. This happens after an error too, with whatever the manager holds then. If nothing
// had to be sent, the callback runs at once, so the board is filled in that case as well.
void QZTimeLimitedStoreBoardLayer::ask(bool (QZTimeLimitedStoreManager::*request)()) {
  ui::ask(
      *this, [request] { return (timeLimitedStore().*request)(); },
      [this](const QZError* error) {
        showError(error);
        update();
      },
      IfNothingSent::callNow);
}

void QZTimeLimitedStoreBoardLayer::update() {
  // Stored before the rows are built, so that watchClock() notices a later change.
  shown_ = timeLimitedStore().getEventState();
  words_->setString(timeLimitedStore().getDesc());
  list_->show(QZTimeLimitedListCell::rowsOf(timeLimitedStore().getGoods()));
}

/// Updates the board when the sale begins or ends.
void QZTimeLimitedStoreBoardLayer::watchClock(float) {
  // Compares states only, so the list is not rebuilt every second.
  if (timeLimitedStore().getEventState() != shown_) update();
}

void QZTimeLimitedStoreBoardLayer::refresh(Object*) {
  // Limits how often a player can ask the server for the list.
  refresh_->disableForSeconds(2);
  ask(&QZTimeLimitedStoreManager::fetchTimeLimitedStoreItemListFromServer);
}

void QZTimeLimitedStoreBoardLayer::buy(QZTimeLimitedListCell* row, int place) {
  const Ref<QZStoreItem>& offer = row->goodsAt(place);
  // The state is read anew, since the sale may have begun or ended after the cards were drawn.
  switch (timeLimitedStore().getEventState()) {
    case QZTimeLimitedStoreManager::NOT_STARTED:
      return showTip("上仙还没到抢购时间哦！ ");
    case QZTimeLimitedStoreManager::OVER:
      return showTip("上仙抢购时间已过下回赶早哦！");
    case QZTimeLimitedStoreManager::RUNNING:
      break;
  }
  if (offer->getStock() < 1) return showTip("宝物已经被哄抢一空了！ ");
  // The callback for buying captures its own copy of the Ref. The local name only refers to an
  // entry of the row, and update() may rebuild the rows while the window is open.
  showOver(*this,
           BuyWindow::create({.goods = offer,
                              .buy = [offer](int count) { return timeLimitedStore().requestToBuy(*offer, count); },
                              .bought = [this] { ask(&QZTimeLimitedStoreManager::refreshAfterPurchase); }}));
}
