#pragma once
#include "Classes/boards/items/item_page.h"
#include "Classes/lib/game_events.h"

/// Makes the pages of a list, and marks the items that a board wants to be marked. Every QZItemTable is one, so boards
/// say all of this to their table.
class QZItemTableDataSource : public TableViewDataSource {
 public:
  using Items = QZItemDataSource::Items;

  /// The kind of the pages: QZItemPage says how others enter theirs.
  enum PageUse : int { PLAIN = 0, ON_PAPER = 4 };
  int getTableUseFor() const { return use_; }
  QZ_PROPERTY(Point, getFirstCellPos, setFirstCellPos);
  QZ_PROPERTY(Point, getCellOffset, setCellOffset);
  QZ_PROPERTY(int, getPageTouchPriority, setPageTouchPriority, QZItemPage::kTouchPriority);

  // --- Marks: they show after the next reload
  QZ_PROPERTY(Items, getItemsSlected, setItemsSlected);
  QZ_PROPERTY(Items, getItemsToBeTicked, setItemsToBeTicked);
  QZ_PROPERTY(bool, getCellsUnselected, setCellsUnselected);  ///< no others can be chosen, but for the next ones
  QZ_PROPERTY(Items, getItemsIgnoredForSelection, setItemsIgnoredForSelection);
  QZ_PROPERTY(bool, getIsInBatchSelect, setIsInBatchSelect);

  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(list_->getPageCount()); }
  Size cellSizeForTable(TableView*) override { return list_->getGrid().pageSize; }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;

 protected:
  virtual QZItemPage* createPageByUsage(int use);
  /// Who hears what happens in the pages.
  virtual QZItemPageDelegate* pagesOwner() = 0;

  Ref<QZItemDataSource> list_;
  int use_ = PLAIN;

 private:
  int stateOf(const QZItem* item) const;
};
