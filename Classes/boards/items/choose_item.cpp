/*
 * Shows a table of items in a window and passes the chosen one to a callback. chooseItem() opens
 * the window, or shows a message if there is nothing to choose from. A tap on a cell either
 * reports a missing item, describes the item, or opens its window with a single button that makes
 * the choice. The window closes only when the callback accepts the item.
 */
#include "Classes/boards/items/choose_item.h"

#include "Classes/app/notices.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/handbook/illustrated_item.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"

using namespace ui;

namespace {

std::string titleFor(const QZItemDataSource& list) {
  constexpr const char* kTitles[] = {"武器",    "防具",    "饰品",    "法宝",    "时装",    "翅膀",
                                     "业力·子", "业力·丑", "业力·寅", "业力·卯", "业力·辰", "业力·巳"};
  if (list.isEmpty()) return "道具";
  const QZItem* first = list.getItems()[0];
  const auto* entry = dynamic_cast<const QZItemIllustrated*>(first);
  // A handbook entry stands for another item, so the type is taken from that one.
  const auto* equip = dynamic_cast<const QZEquipData*>(entry ? entry->getIllustratedItem() : first->getItemData());
  // Without equipment data, -1 becomes the largest size_t and fails the range check below, as an
  // unknown type does. Type 2 gives "饰品".
  const auto type = static_cast<size_t>(equip ? equip->equip_type : -1);
  return type < std::size(kTitles) ? kTitles[type] : "道具";
}

}  // namespace

bool QZItemsWindow::init(QZItemDataSource* list, const ItemChoice& choice, Chosen chosen) {
  if (!list || !QZAlertLayer::init({300, 300}, {})) return false;
  choice_ = choice;
  chosen_ = std::move(chosen);
  table_ = QZItemTable::createWithDataSource(list);
  table_->setItemTableDelegate(this);
  table_->setItemsToBeTicked(choice.ticked);
  table_->reloadData();
  const float width = list->getGrid().pageSize.width;
  // The table is placed by its left edge, so it is moved back by half a page: one 200 wide starts
  // at -100.
  lay(*getBackground(), {{text(choice.title.empty() ? titleFor(*list) : choice.title, {18}), at(kTop, 0, -30)},
                         {patch("frm_board_substrate.png", {210, 200}), at(kCentre)},
                         {table_, at(kBottom, -width / 2, 50)}});
  return true;
}

void QZItemsWindow::setEnabled(bool enabled) {
  QZAlertLayer::setEnabled(enabled);
  table_->setTouchEnabled(enabled);
  table_->setCellTouchEnabled(enabled);
}

Rect QZItemsWindow::getBoxOfFirst() const {
  const auto& items = getDataSource()->getItems();
  const QZItemPageCell* cell = items.empty() ? nullptr : table_->getCellContainsItem(items[0]);
  return cell ? boxOnStage(*cell) : Rect();
}

void QZItemsWindow::itemCellTouched(QZItemTable*, QZItemPage*, QZItemPageCell* cell, int) {
  // Holds the item during the callbacks below, which may change the list. Empty cells have no
  // item.
  const Ref<QZItem> item = cell->getData();
  if (!item) return;
  // The amount is checked first, so an item that isn't owned never reaches the choice, even if it
  // is ticked.
  if (!getDataSource()->getAmountOf(*item)) {
    if (choice_.missing) choice_.missing(item);
    // handbook entries can't be chosen
  } else if (choice_.verb.empty() || dynamic_cast<const QZItemIllustrated*>(item.get())) {
    openItemWindow(*this, *cell);
  } else if (std::ranges::find(choice_.ticked, item) != choice_.ticked.end()) {
    describeItem(*this, *cell);
  } else {
    // The callback can be called long after this tap, when the window may be gone; the weak
    // reference then gives null and nothing happens.
    const auto choose = [self = Weak<QZItemsWindow>(this)](QZItem* chosen) {
      const Ref<QZItemsWindow> window = self.get();  // the board may close during the call
      // Without a callback every choice is accepted. If the callback returns false, the window
      // stays open for another choice.
      if (window && (!window->chosen_ || window->chosen_(chosen))) window->close(true);
    };
    openItemWindow(*this, *cell, choice_.verb, choose, choice_.instead);
  }
}

QZItemsWindow* chooseItem(Node& board, QZItemDataSource* list, const ItemChoice& choice, QZItemsWindow::Chosen chosen) {
  if (!list || list->isEmpty()) {
    notices().showGameTip(choice.none);
    return nullptr;
  }
  auto* window = make<QZItemsWindow>(list, choice, std::move(chosen));
  showOver(board, window);
  return window;
}
