#pragma once
#include "Classes/ui/lists/list_table_cell.h"
#include "Classes/ui/windows/blue_wnd_layer.h"

/// A window over the title screen, in which the player chooses a server.
class ServerListLayer : public QZBlueWndLayer, private TableViewDataSource, private QZListTableCellDelegate {
 public:
  static ServerListLayer* create() {
    return makeWith<ServerListLayer>([](auto& list) { return list.initWithServers(); });
  }

 private:
  bool initWithServers();

  int numberOfCellsInTableView(TableView* list) override;
  Size cellSizeForTable(TableView* list) override;
  TableViewCell* tableCellAtIndex(TableView* list, int index) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;
};
