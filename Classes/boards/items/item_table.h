#pragma once
#include "Classes/boards/items/item_table_data_source.h"
#include "Classes/ui/pages/page_view.h"

class QZItemTable;

class QZItemTableDelegate : public virtual Watchable {
 public:
  /// Called for a tap on a cell, which may be empty or locked.
  virtual void itemCellTouched(QZItemTable* table, QZItemPage* page, QZItemPageCell* cell, int tag) = 0;
};

/// A list of items with several pages. It is updated when the player's items change.
///   table_ = QZItemTable::createWithDataSource(QZItemDataSourceCache::sharedCache()->dataSourceForKey(25));
///   table_->setItemTableDelegate(this);
class QZItemTable : public QZPageView, public QZItemTableDataSource, public QZItemPageDelegate {
 public:
  static QZItemTable* createWithDataSource(QZItemDataSource* list, int use = PLAIN) {
    return makeWith<QZItemTable>([&](auto& table) { return table.initWithDataSource(list, use); });
  }
  virtual bool initWithDataSource(QZItemDataSource* list, int use);

  QZItemDataSource* getDataSource() const { return list_; }
  void setDataSource(QZItemDataSource* list);
  void reloadData() override;

  QZ_PROPERTY(Weak<QZItemTableDelegate>, getItemTableDelegate, setItemTableDelegate);
  QZ_PROPERTY(Weak<QZItemPageDelegate>, getPageDelegate, setPageDelegate);  ///< for dragging items
  QZ_PROPERTY(bool, getCellTouchEnabled, setCellTouchEnabled, true);

  Node* getPageByIndex(int index) override;                 ///< null if it isn't visible
  QZItemPageCell* getCellContainsItem(const QZItem* item);  ///< null if the item isn't on a visible page

  void pageCellTouched(QZItemPage* page, QZItemPageCell* cell, int tag) override;
  void pageCellBecameActive(QZItemPage* page, QZItemPageCell* cell) override;
  bool cellIsReadyToBeDragged(Touch* touch, QZItemPage* page, QZItemPageCell* cell) override;
  void cellIsDragging(Touch* touch, QZItemPage* page, QZItemPageCell* cell) override;
  void cellDraggingEnded(Touch* touch, QZItemPage* page, QZItemPageCell* cell) override;
  void cellDraggingCancelled(QZItemPage* page, QZItemPageCell* cell) override;

 protected:
  QZItemPageDelegate* pagesOwner() override { return this; }

 private:
  bool isCurrent(const QZItemPage* page);
};
