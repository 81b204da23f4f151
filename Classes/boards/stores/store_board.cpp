/*
 * Shows the store as tabs, each ordinary one a page for one shelf with boxes to filter by kind. A
 * page requests the goods, and `updateContent` brings the boxes up to date before it fills the
 * list with the goods of the chosen kind. A tap on a box or a change of kinds leads back to
 * `updateContent`. The flag `isLesson_` switches the board between its ordinary tabs and the
 * single tab of the lesson.
 */
#include "Classes/boards/stores/store_board.h"

#include "Classes/app/game_states.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/boards/stores/goods_look.h"
#include "Classes/features/stores/shops.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_STORE, .create = QZStoreBoardLayer::create, .kept = true});

constexpr Size kList{370, 225};

}  // namespace

// --- A row with four goods

void QZTownStoreListCell::build() {
  const auto [width, height] = getContentSize();
  // Leaves 5 of the row's height free as a gap to the next row.
  lay(*this, {{patch("frm_board_substrate.png", {width, height - 5}), at(0, 0).by(kBottomLeft)}});
}

Node* QZTownStoreListCell::show(const QZStoreItem& goods, int place) {
  constexpr Size kButton{40, 18};
  // A changed price has the usual one above it, so the white ground grows from 14 to 24 to hold
  // both lines.
  const Size priceTag{62, goods.isPriceChange() ? 24.f : 14.f};
  constexpr float kText = 9, kTitle = .55f;
  Node* card = picture("img_store_item_cell_bg.png");
  QZSprite* title = picture("btn_text_buy.png");
  title->setScale(kTitle);
  // The place is the tag, from which a tap finds its goods in the row.
  auto* buy =
      element(QZSingleButton::createWithDarkenSelectedEffect(place, patch("btn_common_green_m_2.png", kButton), title));
  lay(*card, {{pictureOf(goods, 48), at(kBottom, 0, 70)},
              {picture("img_goods_name_bg.png"), at(kTop, 0, -8)},
              {nameOf(goods, kText, 60, kBrown), at(kTop, 0, -7)},
              {patch("img_white_bg.png", priceTag), at(kBottom, 0, 34)},
              {priceOf(goods, kText), at(kBottom, 0, 34).by(kCentre)},
              {buy, at(kBottom, 0, 14)}});
  if (goods.isOnSale()) lay(*card, {{saleMark(.7f), at(kTopLeft, 12, -22)}});
  return card;
}

// --- A page of the store

bool StorePage::init(std::string_view shelf) {
  // Must be set first, since the boxes are created from the kinds on this shelf.
  shelf_ = shelf;
  kinds_ = QZCheckBoxList::create(shops().getKinds(shelf_), QZCheckBoxList::CHECKBOX_LIST_TYPE_HORIZONTAL);
  kinds_->setDelegate(this);
  list_ = RecordList<QZTownStoreListCell>::create(kList, "暂无商品");
  list_->onTap({this, &StorePage::buy});
  lay(*this, {{list_, at(18, 11)}, {kinds_, at(18, 246)}});
  return true;
}

void StorePage::onEnter() {
  Page::onEnter();
  // Resetting the boxes also leads to `updateContent`, so the list is filled when the page opens.
  kinds_->resetCheckBoxList();
}

Sent StorePage::request() { return shops().refreshStoreList(); }

void StorePage::updateContent() {
  if (!shops().isListKnown()) return;  // avoids the "no goods" message before the list has loaded
  if (Shops::Kinds kinds = shops().getKinds(shelf_); kinds != choices_) {
    // Stored before the reset. Otherwise the nested call would find the kinds changed again and
    // the two would call each other without end.
    choices_ = std::move(kinds);
    kinds_->updateCheckBoxList(choices_);
    return kinds_->resetCheckBoxList();  // calls `updateContent` again
  }
  Shops::Goods shown;
  for (const auto& goods : shops().getGoods(shelf_))
    if (!kind_ || goods->getItemKind() == kind_) shown.push_back(goods);
  list_->show(QZTownStoreListCell::rowsOf(shown));
}

void StorePage::selectBoxTouched(Object* box) {
  // The box carries its kind as its tag. The cast is unchecked, so the sender must be a Node.
  kind_ = static_cast<Node*>(box)->getTag();
  updateContent();
  // Another choice gives another list, so the position in the old one is dropped.
  list_->showTop();
}

void StorePage::buy(QZTownStoreListCell* row, int place) {
  showOver(*this, BuyWindow::create(saleOf(row->goodsAt(place), {this, &StorePage::renew})));
}

// --- The board

std::vector<Tab> QZStoreBoardLayer::tabs() {
  // Reads the flag at each call, so the same tabs serve both modes without being rebuilt. The
  // lesson's tab has to stay last, because `onEnter` leaves it out by its position.
  const auto isOpen = [this] { return !isLesson_; };
  lesson_ = StoreLessonPage::create();
  return {{"tab_text_hot", StorePage::create("hotsale"), isOpen},
          {"tab_text_stone", StorePage::create("stone"), isOpen},
          {"tab_text_item", StorePage::create("item"), isOpen},
          {"tab_text_pet", StorePage::create("petitem"), isOpen},
          {"tab_text_fashion", StorePage::create("fashion"), isOpen},
          {"tab_text_item", lesson_, [this] { return isLesson_; }}};
}

bool QZStoreBoardLayer::init() {
  constexpr Size kButton{53, 27};
  if (!QZBoardFrameLayer::init()) return false;
  points_ = CurrencyRow::create({QZPointComponent::create()});
  QZSprite* title = picture("btn_text_recharge.png");
  title->setScale(.8f);
  auto* recharge = QZSingleButton::createWithDarkenSelectedEffect(0, patch("btn_recharge_bg.png", kButton), title,
                                                                  [this](Object*) { goToRecharge(*this); });
  lay(*this, {{points_, atDesign(427, 290)}, {recharge, atDesign(391, 263)}});
  for (const auto& currency : points_->getCurrencies()) unshieldUIComponent(currency);
  unshieldUIComponent(recharge);
  return true;
}

/// Opens the tab that the player needs, if they were sent to the store for something.
void QZStoreBoardLayer::onEnter() {
  // The cast gives null if there is no data or data of another type, and the current tab then
  // stays.
  const auto* wanted = dynamic_cast<Box<int>*>(gameStates().getUIAutoDestUserData());
  // With six tabs this is 4, the tab for fashion. A wanted 9 is cut to 4 and a wanted -1 raised to
  // 0, so a bad number can't reach the lesson.
  const auto last = static_cast<int>(getTabNavigation().getTabCounts()) - 2;  // the very last tab belongs to the lesson
  if (wanted && gameStates().getUIAutoDestination() == GameStates::DEST_STORE)
    setCurrentTab(std::clamp(wanted->value, 0, last));
  QZBoardFrameLayer::onEnter();
}

void QZStoreBoardLayer::onExit() {
  // Ends the lesson, so the ordinary tabs are open again when the board is next entered.
  isLesson_ = false;
  QZBoardFrameLayer::onExit();
}

Node& QZStoreBoardLayer::showLesson(int morePoints) {
  // `exchange` returns the old value, so the content is rebuilt at the first call of a lesson;
  // further calls change only the number.
  if (!std::exchange(isLesson_, true)) updateContent();
  QZIconComponent& points = *points_->getCurrencies().front();
  // Changes what is displayed and buys nothing: with 120 points held and 50 more, the row shows
  // 170.
  points.updateInfo(points.getHeld() + morePoints);
  return points;
}
