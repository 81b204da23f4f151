#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/items/lists/item_data_source.h"
#include "Classes/lib/registry.h"
#include "engine/lists/table_view.h"

/// A page of an item list: a grid of cells with items that can be tapped or dragged. A page with another layout would
/// override `loadPage` and be registered under a number, which boards pass to their tables:
///   const Creator<QZItemPage> registration(1, LargeItemPage::create);
class QZItemPage : public TableViewCell, public TouchHandler {
 public:
  static QZItemPage* create() { return make<QZItemPage>(); }
  bool init() override;

  /// Sets the list, and which of its pages is shown.
  void setPage(QZItemDataSource* list, unsigned index);
  virtual void loadPage();

  QZ_PROPERTY(Point, getFirstCellPos, setFirstCellPos);  ///< moves the whole grid
  /// half of the distance between two cells; {}: the grid fills the page
  QZ_PROPERTY(Point, getCellOffset, setCellOffset);
  QZ_PROPERTY(Weak<QZItemPageDelegate>, getPageDelegate, setPageDelegate);
  QZ_PROPERTY(int, getPageTouchPriority, setPageTouchPriority, kTouchPriority);
  static constexpr int kTouchPriority = -100;

  const std::vector<Ref<Node>>& getPageAllCells() const { return contentNode_->getChildren(); }
  QZItemPageCell* pageCellAtIndex(unsigned index) const;  ///< null if there is none
  QZItemPageCell* pageCellContainsItem(const QZItem* item) const;
  void setPageBackground(Node* background);

  // --- Touches
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;
  void touchCancelled(Touch* touch) override;
  void onEnter() override;
  void onExit() override;

 protected:
  const QZItemDataSource::Page& getPage() const { return page_; }
  QZItem* itemAtIndex(unsigned index) const;  ///< item in that cell of this page; null if the cell is empty

 private:
  void press(QZItemPageCell* cell);
  void takeOut(float);
  void letGo();

  Ref<QZItemDataSource> list_;
  QZItemDataSource::Page page_;
  Ref<Node> contentNode_;

  Weak<Touch> touch_;
  Weak<QZItemPageCell> activeCell_;
  struct {
    Weak<QZItemPageCell> cell;
    Ref<QZItem> item;
  } dragged_;
};
