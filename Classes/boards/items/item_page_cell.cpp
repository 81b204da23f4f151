/*
 * Draws an item cell from child nodes that are mostly added when first needed and found again by
 * their Part number, which is both tag and drawing order. setData replaces the picture and then
 * applies the state again; setState chooses between the lock and the content. Both lead to
 * showTokensIfNecessary, which goes through two tables: kMarks for pictures and kPlates for texts.
 * Touches on a single cell pass through showPressed and tapped to its delegate.
 */
#include "Classes/boards/items/item_page_cell.h"

#include "Classes/boards/items/word_plate.h"
#include "Classes/lib/item_ids.h"

using namespace ui;

namespace {

constexpr Size kSize{43, 43};

/// The parts of a cell, from bottom to top.
enum Part : int {
  GROUND,
  LOCK,
  PICTURE,
  AMOUNT,
  LEVEL,
  DEGREE,
  FRAGMENT,
  WORN,
  // Lies above the item's labels, so it covers them too, but below TICK, which therefore stays
  // clear on a CHOSEN cell.
  MASK,
  MAGNIFIER,
  BATCH,
  TICK,
  LIMIT_BREAK
};

// Needs a cell with an item. showTokensIfNecessary checks this before it asks any row.
bool isEntry(const QZItemPageCell& cell) { return cell.getData()->getData()->type == ITEM_ILLUSTRATED_DATA; }

/// Pictures, with the states of the cell and of its item in which they are shown.
const struct {
  Part part;
  const char* frame;
  Place place;
  bool (*isSeen)(const QZItemPageCell& cell);
} kMarks[] = {
    {WORN, "item_token_e.png", at(kBottomRight).by(kBottomRight),
     [](auto& cell) { return cell.getData()->getState() == QZItem::IsWorn; }},
    {MASK, "item_common_mask.png", at(kBottomLeft).by(kBottomLeft),
     [](auto& cell) {
       // An entry is masked in every state that shows marks, not just in MASKED and CHOSEN.
       return cell.getState() == QZItemPageCell::MASKED || cell.getState() == QZItemPageCell::CHOSEN || isEntry(cell);
     }},
    {MAGNIFIER, "img_magnifier.png", at(kBottomRight).by(kBottomRight), isEntry},
    {TICK, "item_token_tick.png", at(kBottomRight, 5).by(kBottomRight),
     [](auto& cell) { return cell.getState() == QZItemPageCell::CHOSEN || cell.getState() == QZItemPageCell::TICKED; }},
    {LIMIT_BREAK, "tip_red_up_arrow.png", at(kTopRight).by(kTopRight),
     [](auto& cell) { return valueOr(cell.getData()->getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL)) > 0; }},
};

std::string number(const QZItem& item, std::string_view attribute, const char* before, const char* behind) {
  // The value is cut to a whole number before the test, and 0 gives an empty text. For the
  // enhancement row, 3 becomes "+3".
  const int value = static_cast<int>(valueOr(item.getAttribute(attribute)));
  return value ? before + std::to_string(value) + behind : std::string();
}

const struct {
  WordPlate plate;
  std::string (*words)(const QZItem& item, unsigned amount);
} kPlates[] = {
    {{AMOUNT, "item_token_lt_bg.png", at(kBottomRight, 1, -1).by(kBottomRight), 13, kWhite},
     [](const QZItem&, unsigned amount) { return amount > 1 ? std::to_string(amount) : std::string(); }},
    {{LEVEL, "item_token_lt_bg.png", at(kTopLeft).by(kTopLeft), 8, kYellow},
     [](const QZItem& item, unsigned) { return number(item, ENHANCEMENT, "+", ""); }},
    {{DEGREE, "frm_center_mark.png", at(kBottom).by(kBottom), 8, kYellow},
     [](const QZItem& item, unsigned) { return number(item, ::DEGREE, "", "阶"); }},
    {{FRAGMENT, "frm_center_mark.png", at(kTop).by(kTop), 8, kYellow},
     [](const QZItem& item, unsigned) {
       // The last two digits of the id are the number shown: an id ending in 05 gives "5阶". The
       // item's attributes play no part.
       const int id = item.getDataID();
       return isArtifactSplit(id) ? std::to_string(id % 100) + "阶" : std::string();
     }},
};

}  // namespace

bool QZItemPageCell::init() {
  // Touches start switched off, so that a page can handle them for all its cells. The owner of a
  // single cell has to enable them.
  setTouchEnabled(false);
  setTouchPriority(0);
  setSwallowsTouches(false);
  setAnchorIgnoredForPosition(false);
  setAnchorPoint(kBottomLeft);
  setContentSize(kSize);
  setCascadeOpacityEnabled(true);
  // The ground is the one part that exists from the start; show can rely on finding it.
  lay(*this, {{picture("item_common_bg.png"), at(kBottomLeft).by(kBottomLeft), GROUND, GROUND}});
  return true;
}

Node* QZItemPageCell::createItemSprite(QZItem* item, int flags) {
  QZItemPageCell* cell = create();
  cell->setData(item);
  // The state is set before the two calls below, because setState shows the ground and the worn
  // mark by its own rules and would override the flags.
  if (flags & WITH_TICK) cell->setState(TICKED);
  cell->show(GROUND, flags & WITH_GROUND);
  cell->show(WORN, flags & WITH_WORN_MARK);
  return cell;
}

// --- Content

void QZItemPageCell::setData(QZItem* item, unsigned amount) {
  item_ = item;
  amount_ = amount;
  // The old picture has to go first: a second child with the same tag would leave show working on
  // just one of them.
  removeChildByTag(PICTURE);
  if (item) lay(*this, {{QZSprite::create(item->getItemImgPath()), at(kCentre).by(kCentre), PICTURE, PICTURE}});
  // Applies the unchanged state to the new picture, so a locked cell hides it and the labels match
  // the new item.
  setState(state_);
}

void QZItemPageCell::setState(int state) {
  // Values outside NORMAL to LOCKED are ignored, and the cell keeps its state.
  if (state < NORMAL || state > LOCKED) return;
  state_ = state;
  const bool locked = state == LOCKED;
  if (locked && !getChildByTag(LOCK))
    lay(*this, {{picture("item_common_lock.png"), at(kBottomLeft).by(kBottomLeft), LOCK, LOCK}});
  show(LOCK, locked);
  show(GROUND, !locked);
  show(PICTURE, !locked);
  showTokensIfNecessary();
}

void QZItemPageCell::show(int part, bool shown) {
  // A part that was never added is skipped, so hiding needs no check by the caller.
  if (Node* there = getChildByTag(part)) there->setVisible(shown);
}

void QZItemPageCell::hideTokens() {
  for (const auto& mark : kMarks) show(mark.part, false);
  for (const auto& [plate, words] : kPlates) show(plate.tag, false);
}

void QZItemPageCell::showTokensIfNecessary() {
  // This check lets the rows use the item without testing for null. It also means that a locked
  // cell shows no marks, even if it has an item.
  if (!item_ || state_ == LOCKED) return hideTokens();
  for (const auto& mark : kMarks) {
    const bool seen = mark.isSeen(*this);
    // A mark is created the first time it is needed and afterwards only shown or hidden, so reused
    // cells don't pile up copies.
    if (seen && !getChildByTag(mark.part)) lay(*this, {{picture(mark.frame), mark.place, mark.part, mark.part}});
    show(mark.part, seen);
  }
  for (const auto& [plate, words] : kPlates) plate.write(*this, words(*item_, amount_));
}

void QZItemPageCell::showLevelLabelIfNecessary() {
  for (const auto& [plate, words] : kPlates)
    if (plate.tag == LEVEL && item_) plate.write(*this, words(*item_, amount_));
}

// Lasts until the next setState or setData, which decide the picture's visibility anew. The same
// goes for the ground below.
void QZItemPageCell::setContentVisible(bool visible) { show(PICTURE, visible); }
void QZItemPageCell::setCellBgVisible(bool visible) { show(GROUND, visible); }

void QZItemPageCell::setShowBatchSelectMask(bool shown) {
  // BATCH is in neither table, so hideTokens and changes of state leave the checkbox as it is.
  if (shown && !getChildByTag(BATCH))
    lay(*this, {{picture("img_select_bg.png"), at(kBottomRight).by(kBottomRight), BATCH, BATCH}});
  show(BATCH, shown);
}

// --- Touches

void QZItemPageCell::setIsActive(bool active) {
  // A locked cell can't be darkened, but one that was locked while pressed can still be restored.
  if (state_ == LOCKED && active) return;
  active_ = active;
  for (const int part : {GROUND, PICTURE})
    if (Node* there = getChildByTag(part)) there->setColor(active ? QZSingleButton::kPressed : kWhite);
}

void QZItemPageCell::showPressed(Node&, bool pressed) {
  setIsActive(pressed);
  QZItemPageDelegate* delegate = getDelegate();
  if (!delegate) return;
  pressed ? delegate->pageCellBecameActive(nullptr, this) : delegate->pageCellBecameInactive(nullptr, this);
}

void QZItemPageCell::tapped(Node&) {
  // A single cell reports its own tag, whereas a page reports 0 for its cells.
  if (QZItemPageDelegate* delegate = getDelegate()) delegate->pageCellTouched(nullptr, this, getTag());
}
