/*
 * Runs the fairy's store: a list with two goods in a row, a countdown to the next change of goods
 * and a button that changes them early. `update` copies the manager's state into the labels and
 * the list. `showTime` runs once a second, sets the clock and asks the manager for a new list,
 * whose arrival leads back to `update`. Buying and the early change also end in `update`, so the
 * board holds no goods of its own beyond those in the list.
 */
#include <algorithm>

#include "Classes/boards/stores/goods_look.h"
#include "Classes/boards/stores/goods_row.h"
#include "Classes/features/stores/mystery_store.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/values/currency_row.h"

using namespace ui;

namespace {

/// A row with two goods of the fairy's store. Goods that it doesn't sell at the moment have "???" as their price.
struct QZMysteriousStoreListCell : GoodsRow<2> {
  // The plate is 75 high, which leaves a gap of 5 between rows. Two rows fill the list's height of
  // 160.
  static constexpr float kHeight = 80;

 protected:
  Node* show(const QZStoreItem& goods, int place) override;
};

/// The fairy's store: its goods, the time until they change, and a button to change them at once for points.
class QZMysteriousStoreBoardLayer final : public FullBoard {
 public:
  static QZMysteriousStoreBoardLayer* create() { return make<QZMysteriousStoreBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void update();
  void showTime(float);
  void refresh(Object*);
  void buy(QZMysteriousStoreListCell* row, int place);

  Ref<RecordList<QZMysteriousStoreListCell>> list_;
  Ref<Label> price_, time_;
};

const Board registration({.kind = BOARD_MYSTERIOUS_STORE, .create = QZMysteriousStoreBoardLayer::create});

constexpr Size kList{380, 160}, kHead{430, 52};

}  // namespace

// --- A row with two goods

Node* QZMysteriousStoreListCell::show(const QZStoreItem& goods, int place) {
  constexpr Size kPlate{181, 75};
  constexpr float kPicture = 50;
  Node* plate = patch("frm_board_substrate.png", kPlate);
  Node* name = nameOf(goods, 13, 91, kWhite);
  // The content size ignores scaling, so it is multiplied by the scale to get the width as drawn.
  // The 20 gives the strip a margin of 10 on both sides of the name: a name 130 wide shrunk by 0.7
  // takes 91, and its strip 111.
  const float width = name->getContentSize().width * name->getScaleX() + 20;
  lay(*plate, {{pictureOf(goods, kPicture), at(kLeft, 37)},
               {patch("lab_common_name_bg.png", {width, 18}), at(69, 62).by(kLeft)},
               {name, at(79, 62).by(kLeft)},
               {text("价格:", {13}), at(69, 41).by(kLeft)}});
  if (!goods.getCanBuy()) {
    QZSprite* shade = picture("item_common_mask.png");
    shade->setScale(kPicture / shade->getContentSize().width);
    lay(*plate, {{shade, at(kLeft, 37)}, {text("???", {13}), at(103, 41).by(kLeft)}});
    return plate;
  }
  // The place serves as the button's tag, by which a tap is matched to the goods of the row.
  auto* buy = element(button(place, "btn_common_green_s_3.png", "btn_text_buy.png", {}, {{0, 1}}));
  lay(*plate, {{priceOf(goods, 10), at(103, 41).by(kLeft)}, {buy, at(94, 16)}});
  if (goods.isOnSale()) lay(*plate, {{saleMark(.8f), at(kTopLeft, 16, -12)}});
  return plate;
}

// --- The board

void QZMysteriousStoreBoardLayer::loadLayerResources() {
  loadResources("interface/scenes/scene_world_map/layer_myst_store/layer_myst_store.plist");
}

bool QZMysteriousStoreBoardLayer::init() {
  if (!FullBoard::init()) return false;
  list_ = RecordList<QZMysteriousStoreListCell>::create(kList);
  list_->onTap({this, &QZMysteriousStoreBoardLayer::buy});
  Node* head = patch("frm_board_bg_third.png", kHead);
  Label* caption = text("离下次刷新时间还剩余： ", {13, kLightBrown});
  // The label is kept while it is laid out. It has no text until `update` sets the price.
  lay(*head, {{price_ = text("", {13, kLightBrown}), at(13, 12).by(kBottomLeft)},
              {caption, at(13, 27).by(kBottomLeft)},
              {time_ = text("00:00:00", {13, kRed}), rightOf(caption, 0)},
              {QZSingleButton::createWithDarkenSelectedEffect(3, patch("btn_common_light_orange_m.png", {90, 38}),
                                                              picture("text_refresh_instantly.png"),
                                                              {this, &QZMysteriousStoreBoardLayer::refresh}),
               at(378, 26)}});
  lay(*this,
      {{picture("myst_goods_bg.png"), atDesign(24, 126).by(kLeft)},
       {picture("myst_decorate.png"), atDesign(27, 8).by(kBottomLeft)},
       {list_, atDesign(45, 48).by(kBottomLeft)},
       {head, atDesign(24, 221).by(kBottomLeft)},
       {picture("title_myst_store.png"), atDesign(105, 270).by(kBottomLeft)},
       {CurrencyRow::create({QZSpiritComponent::create(), QZAuraComponent::create(), QZExploitComponent::create()}),
        atDesign(430, 20)}});
  return true;
}

void QZMysteriousStoreBoardLayer::onEnter() {
  FullBoard::onEnter();
  // The first tick comes after a second, so `update` is called as well to fill the board at once.
  schedule(&QZMysteriousStoreBoardLayer::showTime, 1);
  update();
}

// Also handed to the manager as the callback of a purchase, so it takes no arguments and reads
// everything afresh.
void QZMysteriousStoreBoardLayer::update() {
  price_->setString("花费" + std::to_string(mysteryStore().getRefreshPrice()) + "点券可立即刷新。 ");
  list_->show(QZMysteriousStoreListCell::rowsOf(mysteryStore().getGoods()));
  showTime(0);
}

void QZMysteriousStoreBoardLayer::showTime(float) {
  // A time that has already passed is raised to now, so the clock stops at zero: with the change
  // due at 100 and the time at 130, it shows 0 seconds and not -30.
  const time_t now = qzGetServerNow(), next = std::max<time_t>(mysteryStore().getNextRefreshMystTime(), now);
  time_->setString(qzConvertSeceondsToStringFormat3(next - now));
  // Asked on every tick without comparing times here; whether a request is due is left to
  // `fetchMystStoreList`.
  ask(
      *this, [] { return mysteryStore().fetchMystStoreList(); },
      [this](const QZError* error) {
        // After a new list the old position means nothing, so the list goes back to its top. On an
        // error the goods shown stay as they are.
        if (!showError(error)) update(), list_->showTop();
      });
}

void QZMysteriousStoreBoardLayer::refresh(Object*) {
  ask(
      *this, [] { return mysteryStore().purchaseToRefreshMystStoreList(); },
      [this](const QZError* error) {
        // The message and the jump to the top belong to success; after an error `showError` has
        // already told the player.
        if (!showError(error)) showTip("刷新成功"), list_->showTop();
        update();  // needed even after an error, since the price may have changed
      });
}

void QZMysteriousStoreBoardLayer::buy(QZMysteriousStoreListCell* row, int place) {
  // The goods are taken from the row at the time of the tap, so a row refilled since then gives
  // what it shows now.
  mysteryStore().requestToBuyMystGoods(*this, *row->goodsAt(place), {this, &QZMysteriousStoreBoardLayer::update});
}
