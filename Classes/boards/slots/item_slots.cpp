/*
 * Manages slots through three things that share the slot's id: a row with its settings, a child
 * cell that displays it, and an entry on the bench that says what lies in it. Taps from both kinds
 * of cell meet in touched(), which reacts according to the lock, the content and `whenFull`. A
 * chosen item goes through put(), which reserves it on the bench. put() and clear() then run
 * changed(), which redraws the cells from the bench and informs the page.
 */
#include "Classes/boards/slots/item_slots.h"

#include <algorithm>

#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/slots/item_ball_cell.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

// Keeps just the number. The cache is asked when get() runs, so a row can be built before its data
// source is needed.
ItemSlot::List::List(int number)
    : get([number] { return QZItemDataSourceCache::sharedCache()->dataSourceForKey(number); }) {}

bool ItemSlots::init(std::vector<ItemSlot> rows) {
  rows_ = std::move(rows);
  addChild(ItemsWatcher::create({this, &ItemSlots::changed}));
  for (const ItemSlot& row : rows_) {
    if (row.face == ItemSlot::square) {
      auto* cell = QZItemPageCell::create();
      cell->setTouchEnabled(true);
      cell->setDelegate(this);
      lay(*this, {{cell, at(row.place.x, row.place.y).by(kCentre), row.tag}});
    } else {
      // The ball faces follow `square` in the order of BALL_TYPE, so a subtraction converts them:
      // blueBall is 2, minus 1 gives BLUE.
      auto* ball = QZItemBallCell::create(static_cast<QZItemBallCell::BALL_TYPE>(row.face - ItemSlot::lightBlueBall));
      ball->setButtonCallBack([this](QZItemBallCell* touchedBall) { touched(touchedBall->getTag()); });
      lay(*this, {{ball, at(row.place.x, row.place.y), row.tag}});
    }
    // The cell must already be laid, because show() finds it by its tag.
    show(row);
  }
  return true;
}

ItemSlot& ItemSlots::rowOf(int slot) {
  // `slot` must be the tag of one of the rows, because the found element is dereferenced.
  return *std::find_if(rows_.begin(), rows_.end(), [slot](const ItemSlot& row) { return row.tag == slot; });
}

// --- Content

bool ItemSlots::put(int slot, QZItem* item, unsigned amount) {
  // The order matters: the page's test sees an existing item and an unlocked slot, and the
  // reservation comes last because it alone alters the bench. A refusal therefore leaves the slot
  // as it was, and changed() is not run.
  if (!item || isLocked(slot) || (test_ && !test_(slot, item)) || !bench_.reserve(item, amount, slot)) return false;
  changed();
  return true;
}

void ItemSlots::clear(int slot) {
  bench_.clear(slot);
  changed();
}
void ItemSlots::clear() {
  bench_.clear();
  changed();
}

void ItemSlots::changed() {
  // The cells are redrawn before the page is told, so its callback finds them up to date.
  for (const ItemSlot& row : rows_) show(row);
  changed_();
}

void ItemSlots::show(const ItemSlot& row) {
  constexpr int kHint = 100;
  constexpr float kTwoSigns = 30;
  QZItem* item = itemAt(row.tag);
  if (auto* ball = dynamic_cast<QZItemBallCell*>(getCell(row.tag))) {
    ball->setData(item);
    return ball->showBallTip(row.hint, !item && !isLocked(row.tag));
  }
  // init() creates two kinds of cell, so one that is not a ball must be a QZItemPageCell.
  auto* cell = static_cast<QZItemPageCell*>(getCell(row.tag));
  cell->setData(item, amountAt(row.tag));
  // The old hint is removed first; otherwise each redraw of an empty slot would add another.
  cell->removeChildByTag(kHint);
  if (!item && !isLocked(row.tag))
    lay(*cell, {{text(row.hint, {12, {240, 214, 170}, kTwoSigns}), at(kCentre), kHint, kHint}});
}

bool ItemSlots::isLocked(int slot) const {
  if (const auto* ball = dynamic_cast<const QZItemBallCell*>(getCell(slot))) return ball->getIsLockVisible();
  return static_cast<const QZItemPageCell*>(getCell(slot))->getState() == QZItemPageCell::LOCKED;
}

void ItemSlots::setLocked(int slot, bool locked) {
  // Empties the slot on the bench directly, without changed(): this slot is redrawn below, but the
  // page's callback is not called.
  if (locked) bench_.clear(slot);
  if (auto* ball = dynamic_cast<QZItemBallCell*>(getCell(slot)))
    ball->setLockVisible(locked);
  else
    static_cast<QZItemPageCell*>(getCell(slot))->setState(locked ? QZItemPageCell::LOCKED : QZItemPageCell::NORMAL);
  show(rowOf(slot));
}

void ItemSlots::setList(int slot, ItemSlot::List list, std::string none) {
  ItemSlot& row = rowOf(slot);
  row.list = std::move(list);
  row.none = std::move(none);
}

// --- Entering and leaving the stage

void ItemSlots::onEnter() {
  Node::onEnter();
  // onExit() empties the bench without redrawing, so the cells may still show the old items until
  // now.
  for (const ItemSlot& row : rows_) show(row);
}

void ItemSlots::onExit() {
  bench_.clear();
  Node::onExit();
}

// --- Choosing items

void ItemSlots::touched(int slot) {
  const ItemSlot& row = rowOf(slot);
  const auto* ball = dynamic_cast<QZItemBallCell*>(getCell(slot));
  const auto* cell = dynamic_cast<QZItemPageCell*>(getCell(slot));
  // The lock is tested before the content, so `whenFull` has no effect on a locked slot.
  if (isLocked(slot)) return asked_(slot);
  if (!itemAt(slot)) return choose(slot);
  const auto others = [this, slot](QZItem*) { choose(slot); };
  switch (row.whenFull) {
    case ItemSlot::comesOut:
      return clear(slot);
    case ItemSlot::offersOthers:
      // Exactly one of the two pointers is set, depending on the slot's face.
      ball ? openItemWindow(*this, *ball, "更换", others) : openItemWindow(*this, *cell, "更换", others);
      return;
    case ItemSlot::asksPage:
      return asked_(slot);
    case ItemSlot::stays:
      return;
  }
}

void ItemSlots::choose(int slot) {
  const ItemSlot& row = rowOf(slot);
  QZItemDataSource* things = bench_.left(row.list.get());
  // An empty list goes to offer_ first. If that is not set or returns false, the chooser still
  // opens and has `none` as its message.
  if (things->getItems().empty() && offer_ && offer_(slot)) return;
  chooseItem(*this, things, {.title = row.title, .verb = row.verb, .none = row.none},
             [this, slot](QZItem* item) { return put(slot, item); });
}
