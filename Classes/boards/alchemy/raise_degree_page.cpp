/*
 * Lets the player feed items to a piece of gear to raise its degree. The table lists what the
 * piece in the slot can absorb, and updateContent renews that list, the price and the progress
 * whenever the slot changes. A drag takes an item from the table. Dropped on an empty slot it
 * becomes the piece; dropped on a piece it goes through tryToSwollow, perhaps a question, and
 * swallowItem. The drag state has to be cleared by letGo, which also reloads the table.
 */
#include "Classes/boards/alchemy/raise_degree_page.h"

#include "Classes/account/player.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/swallowing.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/percent_bar.h"
#include "Classes/ui/windows/answer.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

const AlchemyEntry registration(ALCHEMY_DEGREE, [] { return make<QZRaiseDegreeLayer>(); });

constexpr int kPiece = 0;
// The held picture grows to nearly the scale of the slot, so that it looks as if it would fit in.
constexpr float kSlotScale = 1.5f, kHeldScale = 1.4f;
const ItemSlot kSlot{.tag = kPiece,
                     .place = {90, 185},
                     .hint = "添加装备",
                     .list = [] { return QZRaiseDegreeManager::requireDataSource()->getItems(); },
                     .title = "装备",
                     .verb = "选择",
                     .none = "当前没有可进阶的装备",
                     .whenFull = ItemSlot::offersOthers};

/// For example "升至4阶：攻击+13 防御+2"
std::string whatNextDegreeBrings(const Gear& piece) {
  const int next = degreeOf(piece) + 1;
  // There is no degree to try out beyond the limit, so the method returns before it makes a copy.
  if (next > Gear::DEGREE_MAX_LIMIT) return "已达最高阶";
  // The degree is raised on a copy, without conditions or cost, and the two are compared. The
  // player's piece isn't changed.
  Gear* raised = piece.clone();
  raiseDegreeWithoutAnyConditionAndConsume(raised, next);
  std::string words = "升至" + std::to_string(next) + "阶：";
  for (const std::string_view key : getReadableAttributes()) {
    const float now = valueOr(piece.getAttribute(key)), then = valueOr(raised->getAttribute(key));
    // Names only what gets better. An attack that goes from 100 to 113 adds "攻击+13 "; unchanged
    // values are left out.
    if (changeOf(key, now, then) == Change::better)
      words += std::string(getReadableAttributeNameInStr(key)) + "+" + getAttributeValueInStr(key, then - now) + " ";
  }
  return words;
}

}  // namespace

bool QZRaiseDegreeLayer::init() {
  slots_ = ItemSlots::create({kSlot});
  slots_->onChange({this, &QZRaiseDegreeLayer::updateContent});
  Node* slot = slots_->getCell(kPiece);
  slot->setScale(kSlotScale);
  // Lays the cell out again by its centre, so that the enlarged cell lies around the same point
  // that playSwallowAnimation moves the item to.
  lay(*slots_, {{slot, at(kSlot.place.x, kSlot.place.y).by(kCentre)}});

  table_ = QZItemTable::createWithDataSource(QZRaiseDegreeManager::requireDataSource());
  table_->setItemTableDelegate(this);
  table_->setPageDelegate(this);
  table_->setIsDragToScrollEnabled(false);  // a drag moves an item out of the table instead
  table_->addArrows(12);
  bar_ = QZPercentBar::createWithNodeBg({148, 12}, patch("progress_bg.png", {150, 12}), "progress_top.png");
  exp_ = text("", {12, kWhite});
  next_ = text("", {11, {0, 110, 0}, 152});
  spirit_ = CostLine::create(ID_REWARD_SPIRIT_, CostLine::withOwned);
  aura_ = CostLine::create(ID_REWARD_AURA_, CostLine::withOwned);
  // Both cost lines share one place, since a piece costs either spirit or aura; updateContent
  // shows the one that applies.
  lay(*this, {{patch("frm_board_substrate.png", {220, 224}), at(285, 132)},
              {table_, at(185, 32)},
              {slots_, at(0, 0)},
              {bar_, at(90, 115)},
              {exp_, at(90, 115)},
              {howTo_ = text("", {12, kLightBrown}), at(90, 92)},
              {next_, at(90, 68)},
              {text("需要 ", {14}), at(15, 40).by(kLeft)},
              {spirit_, at(50, 40).by(kLeft)},
              {aura_, at(50, 40).by(kLeft)}});
  return true;
}

void QZRaiseDegreeLayer::showItem(QZItem* item) { slots_->put(kPiece, item); }

Gear* QZRaiseDegreeLayer::getPiece() const { return dynamic_cast<Gear*>(slots_->itemAt(kPiece)); }

void QZRaiseDegreeLayer::updateContent() {
  Gear* piece = getPiece();
  // Without a piece the spirit line is shown with a cost of 0, so that the place doesn't stay
  // empty.
  const SwallowPrice price = piece ? getDemandOfCurrencyToSwallowItem(piece) : SwallowPrice{ID_REWARD_SPIRIT_, 0};
  for (const auto& [line, currency] : {std::pair(spirit_, ID_REWARD_SPIRIT_), {aura_, ID_REWARD_AURA_}}) {
    line->setVisible(price.currency == currency);
    line->setNeeded(price.amount);
  }
  updateExpPercent(piece);
  // What can be absorbed depends on the piece, so the source is asked for again at each change;
  // with an empty slot it gets null.
  QZItemDataSource* food = QZRaiseDegreeManager::requireDataSource(piece);
  table_->setDataSource(food);
  howTo_->setString(food->isEmpty() ? "暂无可吞噬的物品" : "长按可拖拽物品进行吞噬 ");
}

void QZRaiseDegreeLayer::updateExpPercent(Gear* piece) {
  const int held = piece ? static_cast<int>(valueOr(piece->getAttribute(DEGREE_EXP))) : 0;
  const int needed = piece ? getBaseDegreeExp(piece) : 0;
  exp_->setString(piece ? std::to_string(held) + "/" + std::to_string(needed) : "??\?/???");
  next_->setString(piece ? whatNextDegreeBrings(*piece) : "");
  // The bar takes a fraction: 30 of 120 gives 0.25. The check avoids a division by zero when there
  // is no piece or nothing is needed.
  bar_->setPercent(needed ? static_cast<float>(held) / static_cast<float>(needed) : 0);
}

void QZRaiseDegreeLayer::itemCellTouched(QZItemTable*, QZItemPage*, QZItemPageCell* cell, int) { describe(*cell); }

void QZRaiseDegreeLayer::describe(const QZItemPageCell& cell) {
  if (!cell.getData()) return;
  // During this step of the tutorial a tap only explains the dragging, so that no item window gets
  // in the way.
  player().getCurrentGuideStepID() == PetLessons::kSwallow ? showTip("长按就可以拖拽物品进行吞噬！")
                                                           : void(describeItem(*this, cell));
}

Rect QZRaiseDegreeLayer::getBoxOfFood(const QZItem* item) {
  // Brings the table up to date first, so that the item is looked up among the current cells.
  updateContent();
  const QZItemPageCell* cell = table_->getCellContainsItem(item);
  return cell ? boxOnStage(*cell) : Rect();
}

// --- Dragging

bool QZRaiseDegreeLayer::cellIsReadyToBeDragged(Touch* touch, QZItemPage*, QZItemPageCell* cell) {
  // Refuses empty cells, and a second drag while one item is still held.
  if (!cell->getData() || heldItem_) return false;
  heldItem_ = cell->getData();
  held_ = QZSprite::create(heldItem_->getItemImgPath());
  held_->runAction(act::scaleTo(.2f, kHeldScale));
  const Point place = touch->getLocationIn(*this);
  // The order of 1 puts the picture above the other parts of the page.
  lay(*this, {{held_, at(place.x, place.y), Node::kNoTag, 1}});
  return true;
}

void QZRaiseDegreeLayer::cellIsDragging(Touch* touch, QZItemPage*, QZItemPageCell*) {
  if (held_) held_->setPosition(touch->getLocationIn(*this));
}

void QZRaiseDegreeLayer::cellDraggingEnded(Touch* touch, QZItemPage*, QZItemPageCell* cell) {
  // Keeps its own reference, because letGo drops heldItem_.
  const Ref<QZItem> item = heldItem_;
  const bool isThere = item && touch->isOn(*slots_->getCell(kPiece));
  if (isThere && getPiece())
    tryToSwollow(item);
  else if (isThere)
    slots_->put(kPiece, item);
  // Comes after swallowing, which may already have handed the picture to its animation; then there
  // is none left to remove here. It comes before describe, because the reload refills the cell,
  // and describe ignores an empty one.
  letGo();
  if (touch->isOn(*cell)) describe(*cell);  // the item was only tapped
}

// Also called when nothing is held, as in onExit; then it just reloads the table.
void QZRaiseDegreeLayer::letGo() {
  if (held_) held_->removeFromParent();
  held_ = nullptr;
  heldItem_ = nullptr;
  table_->reloadData();
}

void QZRaiseDegreeLayer::onExit() {
  // The page may be left in the middle of a drag, which then gets no regular end.
  letGo();
  AlchemyPage::onExit();
}

// --- Absorbing

void QZRaiseDegreeLayer::tryToSwollow(QZItem* item) {
  // Tests the meal without carrying it out. The result is kept in a member, because the player's
  // answer comes later and calls swallowItem without arguments.
  meal_ = QZRaiseDegreeManager::testSwallow(getPiece(), {item});
  const bool refused = QZRaiseDegreeManager::isRefuseSwallow(meal_);
  // A refused meal goes on without a question as well, since swallowItem shows the reason for the
  // refusal.
  if (refused || (!meal_.swapped && !meal_.enhanced)) return swallowItem();
  std::string question;
  if (meal_.swapped) question += "本次操作你的主要培养装备将会被吞噬 .";
  if (meal_.enhanced) question += "吞噬材料中包含已强化装备. ";
  confirm(question + "你确定要进行吞噬吗?", {this, &QZRaiseDegreeLayer::swallowItem}, 14);
}

void QZRaiseDegreeLayer::swallowItem() {
  // Empties meal_ at once, so that the same meal can't be carried out twice.
  const Swallowing meal = std::exchange(meal_, {});
  if (showRefusal(QZRaiseDegreeManager::swallow(meal))) return;
  // The target isn't always the piece that lay in the slot: if the two were swapped, the dragged
  // item is the one that remains.
  slots_->put(kPiece, meal.target);
  playSwallowAnimation();
  finishLessonStep(PetLessons::kSwallow);
}

/// Shakes the slot. The dragged item shrinks into it, unless the player had to confirm.
void QZRaiseDegreeLayer::playSwallowAnimation() {
  Node* slot = slots_->getCell(kPiece);
  // Without a question this runs before cellDraggingEnded calls letGo, so the picture is still
  // there. After a question it is long gone, and only the slot shakes.
  if (held_) {
    held_->runAction(
        act::sequence({act::together({act::scaleTo(.3f, .3f), act::moveTo(.28f, kSlot.place)}), act::removeSelf()}));
    held_ = nullptr;  // the animation removes it
  }
  // The shaking starts after 0.15 seconds, while the item is still on its way, and ends upright,
  // so that the slot doesn't stay tilted.
  slot->runAction(
      act::sequence({act::wait(.15f), act::rotateTo(.1f, -7), act::rotateTo(.1f, 7), act::rotateTo(.1f, 0)}));
}
