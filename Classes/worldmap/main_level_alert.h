#pragma once
#include "Classes/levels/time_limits.h"
#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "Classes/worldmap/place_window.h"

/// What the world map opens at most places: the list of its levels, the newest on top. Of levels that open by the clock
/// those come first that are open.
class QZMainLevelAlertLayer : public PlaceWindow,
                              public QZMutableCellTableViewDataSource,
                              public QZListTableCellDelegate {
 public:
  /// Null without a record of the place.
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

  std::vector<ListedLevel> levels_;    // as they are shown
  Ref<QZMutableCellListTable> table_;  // none while the place is locked
  int unfolded_ = -1;
  int taught_ = 0;  // steps of the lesson
};
