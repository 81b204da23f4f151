#pragma once
#include <set>

#include "Classes/lib/property.h"
#include "Classes/ui/pages/page_view.h"
#include "engine/lists/table_view.h"

/// The pages that explain something. QZBagManager::requireHelpDataSource knows them.
class QZHelpTableDataSource : public Object, public TableViewDataSource {
 public:
  QZ_PROPERTY(bool, getIsDirty, setIsDirty);
  QZ_PROPERTY(int, getTag, setTag);  ///< what they explain: see QZPlayer::getHelpListByTag
  QZ_PROPERTY(Size, getPageSize, setPageSize, 380, 260);
  QZ_PROPERTY(int, getPageCount, setPageCount);
  QZ_PROPERTY(std::set<int>, getCell, setCell);  ///< their numbers, in the order of showing
  int getHelpCellIdByIdx(int index) const;       ///< 0 = there is no such page

  Size cellSizeForTable(TableView*) override { return getPageSize(); }
  int numberOfCellsInTableView(TableView*) override { return getPageCount(); }
  TableViewCell* tableCellAtIndex(TableView*, int index) override;
};

/// Turns them.
class QZHelpTable : public QZPageView {
 public:
  /// The source need only say what is to be explained.
  static QZHelpTable* createWithDataSource(QZHelpTableDataSource* source) {
    return makeWith<QZHelpTable>([&](QZHelpTable& pages) { return pages.initWithDataSource(source); });
  }
  virtual bool initWithDataSource(QZHelpTableDataSource* source);

 private:
  Ref<QZHelpTableDataSource> source_;
};
