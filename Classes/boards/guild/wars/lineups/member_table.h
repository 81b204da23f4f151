#pragma once
#include "Classes/boards/guild/wars/lineups/member_cell.h"
#include "Classes/ui/lists/detachable_list_table.h"

/// A table of members, followed by the team's free places. A tap on a member calls `tapped`.
class MemberTable final : public Node, private TableViewDataSource, private QZListTableCellDelegate {
 public:
  using Member = QZGuildSnatchWarMemberInfo;
  using Tapped = Callback<Member*>;

  static MemberTable* create(Size view, int columns, Tapped tapped) {
    return make<MemberTable>(view, columns, std::move(tapped));
  }
  using Node::init;
  bool init(Size view, int columns, Tapped tapped);

  void show(const Member::List& members, size_t places = 0);
  /// Makes the cells shake while members can be removed. Takes effect with the next `show`.
  void setRemoving(bool removing) { removing_ = removing; }
  /// Fades out a member who is in view, then calls `gone`.
  void fadeOut(const Member* member, Callback<> gone);
  void setEnabled(bool enabled) { table_->setEnabled(enabled); }

 private:
  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(members_.size()); }
  Size cellSizeForTable(TableView*) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;
  void onCellRemovedFinished(QZListTableCell*, int) override { gone_(); }

  Ref<QZDetachableListTable> table_;
  Member::List members_;
  Tapped tapped_;
  Callback<> gone_;
  bool removing_ = false;
};
