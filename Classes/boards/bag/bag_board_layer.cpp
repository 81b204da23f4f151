/*
 * Composes the bag board and feeds its table from shared data sources. A filter's number is both
 * the tag of its check box and the key of its list, so choosing a filter only swaps the data
 * source under the table. composeTabsAndContents_impl() creates the table and the filters, and has
 * to run before the other methods touch them. Tutorial steps enter through showForLesson(), which
 * stops dragging, and onEnter() allows it again.
 */
#include "Classes/boards/bag/bag_board_layer.h"

#include <algorithm>

#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/stores/store_lesson.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"

using namespace ui;

namespace {

const Board registration(
    {.kind = BOARD_BAG, .create = QZBagBoardLayer::create, .sign = "btn_pop_bag.png", .inFights = true, .kept = true});

/// Filters of the bag, with their numbers in bag_lists.cpp.
constexpr int kEverything = 0;
const QZCheckBoxList::Options kFilters{{kEverything, "全部"}, {61, "装备"}, {64, "时装"}, {65, "法宝"},
                                       {66, "饰品"},          {67, "宝物"}, {68, "材料"}, {69, "宠物"}};

/// Tutorials that need an item to be used or worn point to it. The pages can't be turned meanwhile.
constexpr unsigned kUseIt = 900202, kWearIt = 900218;

// The item is searched for when the guide calls the function, not when the table of lessons is
// built. The cast is unchecked: it relies on BOARD_BAG being created by QZBagBoardLayer::create,
// as registered above.
LessonStep pointTo(unsigned step, int item) {
  return {step, BOARD_BAG, [step, item](Node& board) {
            return static_cast<QZBagBoardLayer&>(board).showForLesson(step, bag().anyItemByDataID(item));
          }};
}
const LessonStep lessons[] = {pointTo(kUseIt, StoreLesson::kPurse), pointTo(kWearIt, AlchemyLessons::kForged)};

QZItemDataSource* list(int number) { return QZItemDataSourceCache::sharedCache()->dataSourceForKey(number); }

}  // namespace

Point QZBagBoardLayer::getTabNavigatorPos() { return atDesign(68, 289).in(*this); }

void QZBagBoardLayer::composeTabsAndContents_impl() {
  getTabNavigation().setTabContent(0, picture("tab_text_bag_active.png"), picture("tab_text_bag_inactive.png"));
  getTabNavigation().setTabVisible(0, true);

  bagTable_ = QZItemTable::createWithDataSource(list(kEverything), QZItemTable::ON_PAPER);
  bagTable_->setFirstCellPos({12, 0});
  bagTable_->setCellOffset({29, 26});
  bagTable_->setItemTableDelegate(this);
  bagTable_->addArrows(35);
  filters_ = QZCheckBoxList::create(kFilters, QZCheckBoxList::CHECKBOX_LIST_TYPE_HORIZONTAL);
  filters_->setDelegate(this);
  currencies_ = CurrencyRow::create({QZSpiritComponent::create(), QZPointComponent::create(), QZAuraComponent::create(),
                                     QZExploitComponent::create()});
  for (const auto& currency : currencies_->getCurrencies()) unshieldUIComponent(currency);

  // Centres a page of cells in the tab. The grid comes from the table's data source, so the table
  // must exist by now. A page 357 wide in the 417 of the tab would leave 30 on each side.
  const float margin = (getTabContentLayerSize().width - getBagDataSource()->getGrid().pageSize.width) / 2;
  Layer* page = Layer::create();
  lay(*page, {{bagTable_, at(margin, 21)}});
  getTabContent().addLayer(page, {});
  lay(*this, {{filters_, atDesign(59, 263)}, {currencies_, atDesign(427, 290)}});
}

void QZBagBoardLayer::onEnter() {
  QZBoardFrameLayer::onEnter();
  // Step 0 means that no tutorial is running. Without this, a step from an earlier visit could
  // leave the pages locked.
  adjustComponentsEnabledByGuideStepID(0);
  filters_->resetCheckBoxList();
  bagTable_->setCurrentPageIndex(0, 0);
}

// --- Touches

void QZBagBoardLayer::selectBoxTouched(Object* filter) {
  // Anything that isn't a node, null included, selects the whole bag.
  const auto* chosen = dynamic_cast<Node*>(filter);
  setBagDataSource(list(chosen ? chosen->getTag() : kEverything));
}

// The tab's index is taken as a page index. As only tab 0 is set up, a click leads back to the
// first page.
void QZBagBoardLayer::tabClicked(unsigned index) { bagTable_->setCurrentPageIndex(static_cast<int>(index), 0); }

void QZBagBoardLayer::itemCellTouched(QZItemTable*, QZItemPage* page, QZItemPageCell* cell, int) {
  // The cell's tag counts within its page, while buyCells() wants the index in the whole bag. With
  // 16 cells per page, tag 3 on page 2 is cell 35. Locked cells are handled first, so a tap on one
  // never reaches the item window.
  if (cell->getState() == QZItemPageCell::LOCKED)
    return buyCells(page->getIndex() * BAG_SIZE_PER_PAGE_ + cell->getTag());
  // A tap on an empty cell does nothing.
  if (cell->getData()) openItemWindow(*this, *cell);
}

// --- Tutorials

void QZBagBoardLayer::adjustComponentsEnabledByGuideStepID(unsigned step) {
  bagTable_->setIsDragToScrollEnabled(step == 0);
}

Rect QZBagBoardLayer::showForLesson(unsigned step, const QZItem* item) {
  adjustComponentsEnabledByGuideStepID(step);
  const auto& all = getBagDataSource()->getItems();
  // Searches the list that is shown now. An item that the current filter hides isn't found, and
  // the guide gets an empty box.
  const auto place = std::find(all.begin(), all.end(), item);
  if (place == all.end()) return {};
  // The whole division gives the page: with 16 cells per page, place 35 is on page 2. The page is
  // turned before the box is measured, because the box depends on where the cell stands on the
  // stage.
  bagTable_->setCurrentPageIndex(static_cast<int>(place - all.begin()) / BAG_SIZE_PER_PAGE_, 0);
  const QZItemPageCell* cell = bagTable_->getCellContainsItem(item);
  return cell ? boxOnStage(*cell) : Rect();
}

Point QZBagBoardLayer::getItemCellPosInWorldSpace(unsigned index) const {
  const auto* page = static_cast<QZItemPage*>(bagTable_->getPageByIndex(bagTable_->getCurrentPageIndexActually()));
  // If there is no such page or cell, the result is the origin.
  const QZItemPageCell* cell = page ? page->pageCellAtIndex(index) : nullptr;
  return cell ? cell->toWorld({}) : Point{};
}
