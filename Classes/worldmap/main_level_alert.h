#pragma once
#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "Classes/ui/windows/alert_layer.h"

class QZLevelData;
class QZSubLevelData;

/// What the world map opens at a place: the list of its levels, the newest on top. Of a place that is still locked it
/// says what waits there, and what opens it. Its delegate hears the id of the level that the player wants to enter.
class QZMainLevelAlertLayer : public QZAlertLayer,
                              public QZMutableCellTableViewDataSource,
                              public QZListTableCellDelegate {
 public:
  /// Null without a record of the place.
  static QZMainLevelAlertLayer* create(int superLevelId, bool locked) {
    return make<QZMainLevelAlertLayer>(superLevelId, locked);
  }
  using QZAlertLayer::init;
  bool init(int superLevelId, bool locked);
  void onEnter() override;

  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(levels_.size()); }
  Size cellSizeForTable(TableView*, int index) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;

 private:
  void addHead();
  void addDescription();
  void addList();
  std::string condition() const;
  void listLevels(Object* = nullptr);
  void unfold(int index);
  void enter(int level);
  void openStrategy(Object*);
  void teach();

  Ref<const QZLevelData> record_;
  std::vector<const QZSubLevelData*> levels_;  // as they are shown
  Ref<QZMutableCellListTable> table_;          // none while the place is locked
  int unfolded_ = -1;
  int taught_ = 0;  // steps of the lesson
};
