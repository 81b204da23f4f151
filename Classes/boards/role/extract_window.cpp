/*
 * Shows a karma piece beside a table of others, lets the player tick some of these, and uses them
 * up to improve it. setExtractEquip sets the piece and its list and must run before anything else
 * that reads the piece or the table. Changes of the selection go through tick, which keeps
 * ticked_, the table's ticks and the numbers in step. extract does the real work at once; the
 * flight and the shine that follow are for show, and extracted then sets the same piece again to
 * start afresh.
 */
#include "Classes/boards/role/extract_window.h"

#include <algorithm>

#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/random.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

using K = QZKarmaManager;

const ItemAction registration{QZItemInfoLayer::BUTTON_EXTRACT,
                              [](QZItem* piece, Node& board) { showOver(board, QZEquipExtractWindow::create(piece)); }};

// At this grade, update shows no more experience as needed, and whyEnough refuses further pieces.
constexpr int kHighestGrade = 7;
constexpr float kFlight = .5f;  // in seconds

/// Returns a list without this piece.
QZItemDataSource* listWithout(const QZItem* piece, std::function<ItemList()> build) {
  // The function holds its own reference to the piece, because it may run after the caller has let
  // go of it.
  return listOf(
      [piece = Ref<const QZItem>(piece), build] {
        ItemList others = build();
        std::erase(others, piece);
        return others;
      },
      {.minPages = 1});
}

bool isAmong(const QZItemDataSource::Items& items, const Ref<QZItem>& item) {
  return std::ranges::find(items, item) != items.end();
}

int gradeExpOf(const QZItem& piece) { return static_cast<int>(valueOr(piece.getAttribute(GRADE_EXP))); }

}  // namespace

// Builds what doesn't depend on the piece; the table comes with the first setExtractEquip. start_
// and stop_ share one place, as do all_ and none_: setTicking and update decide which of them is
// visible.
bool QZEquipExtractWindow::initWithFrameSize(Size size) {
  if (!QZAlertFrameLayer::initWithFrameSize(size)) return false;
  piece_ = QZItemPageCell::create();
  piece_->setTouchEnabled(true);
  piece_->setDelegate(this);
  const auto green = [this](const char* title, void (QZEquipExtractWindow::*act)(Object*)) {
    return button(0, "btn_common_green_m.png", title, {this, act});
  };
  start_ = green("btn_text_batch_extract.png", &QZEquipExtractWindow::startTicking);
  stop_ = green("btn_text_cancel_extract.png", &QZEquipExtractWindow::stopTicking);
  all_ = green("btn_text_extract_select_all.png", &QZEquipExtractWindow::tickPage);
  none_ = green("btn_text_extract_cancel_all.png", &QZEquipExtractWindow::untickPage);
  lay(getWindowNode(), {{patch("frm_board_substrate.png", {110, 110}), at(75, 205)},
                        {patch("frm_board_substrate.png", {210, 210}), at(252, 168)},
                        {piece_, at(75, 205).by(kCentre)},
                        {needed_ = text("", {12}), at(75, 134)},
                        {offered_ = text("", {12}), at(75, 116)},
                        {text("消耗", {13}), at(42, 94)},
                        {picture("icon_spirit.png"), at(68, 94)},
                        {cost_ = text("", {13}), at(84, 94).by(kLeft)},
                        {green("btn_text_confrim_extract.png", &QZEquipExtractWindow::extract), at(75, 32)},
                        {start_, at(205, 32)},
                        {stop_, at(205, 32)},
                        {all_, at(300, 32)},
                        {none_, at(300, 32)}});
  return true;
}

void QZEquipExtractWindow::setExtractEquip(QZItem* piece) {
  const Ref<QZItem> held = piece;
  // Must come before setTicking, which leads to update, and that reads the piece from this cell.
  piece_->setData(piece);
  QZItemDataSource* list = listWithout(piece, [held] { return generateExtractItems(held); });
  // The first call creates the table. Later ones, for another piece or after an extraction, just
  // exchange its list.
  if (table_) {
    table_->setDataSource(list);
  } else {
    table_ = QZItemTable::createWithDataSource(list);
    table_->setItemTableDelegate(this);
    table_->setPageViewDelegate(this);
    lay(getWindowNode(), {{table_, at(152, 68)}});
  }
  // Drops the old selection, which belonged to the former list, and refreshes the numbers.
  setTicking(false);
}

// --- Choosing pieces to use up

void QZEquipExtractWindow::setTicking(bool ticking) {
  ticking_ = ticking;
  table_->setIsInBatchSelect(ticking);
  start_->setVisible(!ticking);
  stop_->setVisible(ticking);
  // Entering or leaving the selection both start with nothing ticked.
  tick({});
}

// The one place that sets ticked_. Callers change a copy and pass it here, so a refused change
// leaves the selection as it was.
void QZEquipExtractWindow::tick(const QZItemDataSource::Items& items) {
  ticked_ = items;
  table_->setItemsToBeTicked(items);
  table_->reloadData();
  update();
}

int QZEquipExtractWindow::offeredBy(const QZItemDataSource::Items& items) const {
  int offered = 0;
  for (const auto& item : items) offered += K::calculateOfferedExpForExtract(piece_->getData(), item);
  return offered;
}

// Also runs after a page is turned, since the two buttons for the page depend on what is ticked
// there.
void QZEquipExtractWindow::update() {
  QZItem* piece = piece_->getData();
  // Shows what is still missing: if the next grade takes 100 and the piece has 30, that is 70. The
  // pieces offered aren't subtracted.
  needed_->setString(piece->getGrade() >= kHighestGrade
                         ? "已达到品质上限"
                         : "所需经验：" + std::to_string(K::calculateNextGradeExp(piece) - gradeExpOf(*piece)));
  offered_->setString("提供萃取：" + std::to_string(offeredBy(ticked_)));
  cost_->setString(std::to_string(K::calculateSpiritCostForExtract(ticked_)));
  // One ticked piece on this page is enough to offer the button that unticks the page instead of
  // the one that ticks it.
  const bool anyHere = std::ranges::any_of(getItemsOnPage(), [&](auto& item) { return isAmong(ticked_, item); });
  all_->setVisible(ticking_ && !anyHere);
  none_->setVisible(ticking_ && anyHere);
}

/// Returns why no more pieces are needed, since the highest grade is reached, or an empty text.
std::string QZEquipExtractWindow::whyEnough(const QZItemDataSource::Items& items) const {
  QZItem* piece = piece_->getData();
  if (piece->getGrade() >= kHighestGrade) return "业力装备已达到品质上限！";
  // Finds the grade that the piece would reach with its present experience plus all that these
  // pieces offer.
  const int reached = K::calculateUpgradeLevel(piece->getGrade(), gradeExpOf(*piece), offeredBy(items));
  return reached < kHighestGrade ? "" : "已足够将业力装备升级到品质上限！";
}

void QZEquipExtractWindow::itemCellTouched(QZItemTable*, QZItemPage*, QZItemPageCell* cell, int) {
  QZItem* item = cell->getData();
  if (!item) return;
  // Outside the selection, a tap describes the item instead of ticking it.
  if (!ticking_) return void(describeItem(*this, *cell));
  auto ticked = ticked_;
  // Nothing erased means that the item wasn't ticked yet, so it is added, unless the others are
  // already enough. The last piece may thus exceed what is needed. Unticking isn't refused.
  if (!std::erase(ticked, item)) {
    if (showRefusal(whyEnough(ticked))) return;
    ticked.emplace_back(item);
  }
  tick(ticked);
}

QZItemDataSource::Items QZEquipExtractWindow::getItemsOnPage() const {
  const QZItemDataSource& list = *table_->getDataSource();
  // The page's index may be negative, which counts as the first page.
  const auto page = list.getPage(static_cast<unsigned>(std::max(table_->getCurrentPageIndexActually(), 0)));
  QZItemDataSource::Items items;
  // Page.items is the number of items on this page: with a first index of 16 and 3 items, it takes
  // 16, 17 and 18.
  for (unsigned i = 0; i < page.items; ++i) items.push_back(list.getItems()[page.first + i]);
  return items;
}

/// Adds the pieces of this page until they are enough for the highest grade. Those on other pages stay selected.
void QZEquipExtractWindow::tickPage(Object*) {
  auto ticked = ticked_;
  if (showRefusal(whyEnough(ticked))) return;
  // Asks again before each piece, so it stops after the one that reaches the highest grade. The
  // button is visible just while nothing on this page is ticked, so no piece is added twice.
  for (const auto& item : getItemsOnPage())
    if (whyEnough(ticked).empty()) ticked.push_back(item);
  tick(ticked);
}
void QZEquipExtractWindow::untickPage(Object*) {
  auto ticked = ticked_;
  // Fetches the page once, then removes its pieces from the selection and leaves those of other
  // pages.
  std::erase_if(ticked, [here = getItemsOnPage()](auto& item) { return isAmong(here, item); });
  tick(ticked);
}

// --- Choosing another piece to improve

void QZEquipExtractWindow::pageCellTouched(QZItemPage*, QZItemPageCell* cell, int) {
  // A weak reference, as this window may be gone when the answer comes.
  openItemWindow(*this, *cell, "更换", [self = Weak(this)](QZItem*) {
    if (self) self->choosePiece();
  });
}

void QZEquipExtractWindow::choosePiece() {
  // Leaves out the present piece, since choosing it again would change nothing.
  chooseItem(*this, listWithout(piece_->getData(), generateExtractableItems),
             {.title = "业力", .verb = "选择", .none = "暂无其他可萃取的装备哦"}, [self = Weak(this)](QZItem* piece) {
               if (self) self->setExtractEquip(piece);
               return true;
             });
}

// --- Extracting

void QZEquipExtractWindow::extract(Object*) {
  std::vector<const QZItemPageCell*> inView;
  // Collects the cells before the extraction, while the table can still be asked for these pieces.
  // Pieces without a cell there are used up too, but don't fly.
  for (const auto& item : ticked_)
    if (const auto* cell = table_->getCellContainsItem(item)) inView.push_back(cell);
  if (showRefusal(K::extractItem(piece_->getData(), ticked_))) return;
  // Lasts until extracted calls rest(false), so every way on from here has to end there.
  rest(true);
  for (const auto* cell : inView) flyToPiece(*cell);
  // Waits for the flight, or not at all if nothing flies.
  runAction(
      act::sequence({act::wait(inView.empty() ? 0 : kFlight), act::call({this, &QZEquipExtractWindow::extracted})}));
}

void QZEquipExtractWindow::flyToPiece(const QZItemPageCell& cell) {
  constexpr int kAbove = 10;
  const Size size = cell.getContentSize();
  // Returns the middle of a cell in the window's coordinates. It uses the size of the flying
  // piece's cell for both ends.
  const auto place = [&](const Node& node) {
    return getWindowNode().toLocal(node.toWorld({size.width / 2, size.height / 2}));
  };
  const Point from = place(cell), to = place(*piece_);
  // A random bend, used for both control points of the curve, so that several icons take different
  // ways.
  const Point bow{qzBetween(-180, 20), qzBetween(-100, 100)};
  QZSprite* icon = QZSprite::create(cell.getData()->getItemImgPath());
  icon->runAction(
      act::sequence({act::together({act::bezierTo(kFlight, from + bow, from + bow, to), act::scaleTo(kFlight, .5f),
                                    act::sequence({act::wait(.4f), act::fadeOut(.1f)})}),
                     act::removeSelf()}));
  lay(getWindowNode(), {{icon, at(from.x, from.y), kNoTag, kAbove}});
}

/// The piece shines.
void QZEquipExtractWindow::extracted() {
  constexpr float kShine = .3f;
  QZSprite* shine = QZSprite::create(piece_->getData()->getItemImgPath());
  shine->runAction(
      act::sequence({act::together({act::scaleTo(kShine, 1.6f), act::fadeOut(kShine)}), act::removeSelf()}));
  lay(*piece_, {{shine, at(kCentre)}});
  rest(false);
  // Sets the same piece again: this builds a new list, clears the ticks and shows the new grade's
  // numbers.
  setExtractEquip(piece_->getData());
}
