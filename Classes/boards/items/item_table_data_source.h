#pragma once
#include "Classes/boards/items/item_page.h"
#include "Classes/lib/game_events.h"

/// Creates the pages of a list, and marks items for a board. QZItemTable derives from it, so boards call these
/// functions on their table.
class QZItemTableDataSource : public TableViewDataSource {
 public:
  using Items = QZItemDataSource::Items;

  /// The kind of pages; QZItemPage describes how to add others.
  enum PageUse : int { PLAIN = 0, ON_PAPER = 4 };
  int getTableUseFor() const { return use_; }
  QZ_PROPERTY(Point, getFirstCellPos, setFirstCellPos);
  QZ_PROPERTY(Point, getCellOffset, setCellOffset);
  QZ_PROPERTY(int, getPageTouchPriority, setPageTouchPriority, QZItemPage::kTouchPriority);

  // --- Marks. They are shown after the next reload
  QZ_PROPERTY(Items, getItemsSlected, setItemsSlected);
  QZ_PROPERTY(Items, getItemsToBeTicked, setItemsToBeTicked);
  /// dims all cells except those of `getItemsIgnoredForSelection`
  QZ_PROPERTY(bool, getCellsUnselected, setCellsUnselected);
  QZ_PROPERTY(Items, getItemsIgnoredForSelection, setItemsIgnoredForSelection);
  QZ_PROPERTY(bool, getIsInBatchSelect, setIsInBatchSelect);

  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(list_->getPageCount()); }
  Size cellSizeForTable(TableView*) override { return list_->getGrid().pageSize; }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;

 protected:
  virtual QZItemPage* createPageByUsage(int use);
  /// Returns the delegate of all pages.
  virtual QZItemPageDelegate* pagesOwner() = 0;

  Ref<QZItemDataSource> list_;
  int use_ = PLAIN;

 private:
  int stateOf(const QZItem* item) const;
};
