#pragma once
#include "Classes/levels/time_limits.h"
#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "Classes/worldmap/place_window.h"

/// The window of most places on the world map: a list of their levels, the newest at the top. Among levels with time
/// limits, open ones come first.
class QZMainLevelAlertLayer : public PlaceWindow,
                              public QZMutableCellTableViewDataSource,
                              public QZListTableCellDelegate {
 public:
  /// Returns null if there is no record of the place.
  static QZMainLevelAlertLayer* create(int superLevelId, bool locked) {
    return make<QZMainLevelAlertLayer>(superLevelId, locked);
  }
  using PlaceWindow::init;
  bool init(int superLevelId, bool locked);
  void onEnter() override;

  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(levels_.size()); }
  Size cellSizeForTable(TableView*, int index) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;

 private:
  void addList();
  void listLevels(Object* = nullptr);
  void unfold(int index);
  void enter(int level);
  void teach();

  std::vector<ListedLevel> levels_;    // in the displayed order
  Ref<QZMutableCellListTable> table_;  // null while the place is locked
  int unfolded_ = -1;
  int taught_ = 0;  // finished steps of the tutorial
};
