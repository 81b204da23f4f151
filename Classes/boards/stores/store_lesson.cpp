/*
 * Runs the guided first purchase in the store. The steps in the table each return the box to point
 * at, and the first two put the store into lesson mode on the way, because they measure the node
 * that showLesson() returns. A tap on the page's button then opens the purchase window and ends
 * the third step. The window's callback hands over the item, marks the whole sequence as complete
 * and ends the last step, which has no entry in the table.
 */
#include "Classes/boards/stores/store_lesson.h"

#include "Classes/account/player.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/boards/stores/goods_look.h"
#include "Classes/boards/stores/store_board.h"
#include "Classes/items/bag/bag.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"

using namespace ui;

namespace {

QZStoreBoardLayer& storeOf(Node& board) { return static_cast<QZStoreBoardLayer&>(board); }

/// Returns the box of the displayed points. They are centred vertically on their node's origin.
Rect boxOfPoints(Node& board, int more) {
  // Measuring has a side effect: showLesson() also changes the displayed points. The box is then
  // moved down by half its height, so one at y 200 with height 20 starts at 190.
  const Rect box = boxOnStage(storeOf(board).showLesson(more));
  return {box.origin - Point{0, box.size.height / 2}, box.size};
}

const LessonStep steps[] = {
    {StoreLesson::kPoints, BOARD_STORE, [](Node& board) { return boxOfPoints(board, 0); }},
    {StoreLesson::kMorePoints, BOARD_STORE, [](Node& board) { return boxOfPoints(board, StoreLesson::kPrice); }},
    {StoreLesson::kBuy, BOARD_STORE,
     [](Node& board) { return boxOnStage(*storeOf(board).getLessonPage().getBuyButton()); }}};

}  // namespace

bool StoreLessonPage::init() {
  constexpr Size kPlate{370, 80};
  goods_ = QZStoreItem::create(StoreLesson::kPurse);
  if (!goods_) return false;
  // The same 198 is added to the displayed points in the second step: a player with 50 sees 248.
  goods_->setCurrentPrice(StoreLesson::kPrice);
  goods_->setOrignPrice(StoreLesson::kPrice);
  Node* plate = patch("frm_board_substrate.png", kPlate);
  Label* name = text(goods_->getItem()->getName(), {13, kWhite});
  buy_ = button(0, "btn_common_green_s.png", "btn_text_buy.png", {this, &StoreLessonPage::buy}, {{0, 4}});
  lay(*plate, {{pictureOf(*goods_, 50), at(kLeft, 37)},
               {patch("lab_common_name_bg.png", {name->getContentSize().width + 20, 18}), at(69, 66).by(kLeft)},
               {name, at(79, 66).by(kLeft)},
               {text(goods_->getItem()->getIntroduction(),
                     {.size = 12, .color = kLightBrown, .width = 230, .align = HorizontalAlignment::left}),
                at(73, 40).by(kLeft)},
               {text("价格:", {13}), at(73, 15).by(kLeft)},
               {priceOf(*goods_, 12), at(106, 15).by(kLeft)},
               {buy_, at(333, 24)}});
  lay(*this, {{plate, at(18, 236).by(kTopLeft)}});
  return true;
}

void StoreLessonPage::buy(Object*) {
  BuyWindow* window =
      BuyWindow::create({.goods = goods_, .bought = {this, &StoreLessonPage::bought}, .most = 1, .isLesson = true});
  showOver(*this, window);
  // The window must exist first, because its confirm button is passed on here.
  finishLessonStep(StoreLesson::kBuy, *window->getConfirmButton());
}

/// Gives the item to the player and completes the lesson. It never begins a second time, even if the player skips its
/// last steps.
void StoreLessonPage::bought() {
  buy_->setEnabled(false);
  bag().addItemToBag(static_cast<unsigned>(StoreLesson::kPurse), 1, true, true);
  player().markGuideSequenceComplete(StoreLesson::kSequence);
  // Takes the extra 198 points off the display again.
  storeOf(*getSuperBoardFrame()).showLesson(0);
  finishLessonStep(StoreLesson::kConfirm);
}
