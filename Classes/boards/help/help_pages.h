#pragma once
#include <set>

#include "Classes/lib/property.h"
#include "Classes/ui/pages/page_view.h"
#include "engine/lists/table_view.h"

/// The help pages about one topic. QZBagManager::requireHelpDataSource creates them.
class QZHelpTableDataSource : public Object, public TableViewDataSource {
 public:
  QZ_PROPERTY(bool, getIsDirty, setIsDirty);
  QZ_PROPERTY(int, getTag, setTag);  ///< number of the topic, see QZPlayer::getHelpListByTag
  QZ_PROPERTY(Size, getPageSize, setPageSize, 380, 260);
  QZ_PROPERTY(int, getPageCount, setPageCount);
  QZ_PROPERTY(std::set<int>, getCell, setCell);  ///< ids of the pages, in the order of showing
  int getHelpCellIdByIdx(int index) const;       ///< id of the page at an index, 0 = there is none

  Size cellSizeForTable(TableView*) override { return getPageSize(); }
  int numberOfCellsInTableView(TableView*) override { return getPageCount(); }
  TableViewCell* tableCellAtIndex(TableView*, int index) override;
};

/// Shows the pages of a topic, one at a time.
class QZHelpTable : public QZPageView {
 public:
  /// Returns the pages for the topic of `source`, which needs only its tag.
  static QZHelpTable* createWithDataSource(QZHelpTableDataSource* source) {
    return makeWith<QZHelpTable>([&](QZHelpTable& pages) { return pages.initWithDataSource(source); });
  }
  virtual bool initWithDataSource(QZHelpTableDataSource* source);

 private:
  Ref<QZHelpTableDataSource> source_;
};
