/*
 * Lays members out side by side in a table that works on its own copy of the list, and passes taps
 * and finished fades on to the owner's callbacks.
 */
#include "Classes/boards/guild/wars/lineups/member_table.h"

#include <algorithm>

using Cell = QZGuildSnatchMemberCell;

bool MemberTable::init(Size view, int columns, Tapped tapped) {
  const auto count = static_cast<float>(columns);
  setContentSize(view);
  tapped_ = std::move(tapped);
  table_ = QZDetachableListTable::create(view);
  table_->setFillRule(QZDetachableListTable::FILL_RULE_SIDE_BY_SIDE);
  table_->setCellContentSize(Cell::kSize);
  // Spreads the remaining width over the gaps: 214 with 3 columns of 58 leaves 40, so 20 each. At
  // least 2 columns are needed, or this divides by zero.
  table_->setSpacing((view.width - count * Cell::kSize.width) / (count - 1));
  table_->setIgnoreCellTouchWhileScrolling(true);
  table_->setDataSource(this);
  table_->setCellDelegate(this);
  addChild(table_);
  return true;
}

void MemberTable::show(const Member::List& members, size_t places) {
  members_ = members;
  // Fills up with null entries, the free places: 4 members and 9 places give 5. Surplus members
  // aren't cut off.
  members_.resize(std::max(places, members.size()));
  table_->reloadData();
  table_->setBounceableIfNecessary();
}

void MemberTable::fadeOut(const Member* member, Callback<> gone) {
  gone_ = std::move(gone);
  const auto place = std::ranges::find(members_, member);
  if (auto* cell = dynamic_cast<Cell*>(table_->cellAtIndex(static_cast<int>(place - members_.begin()))))
    cell->pretendRemoveCell();
}

/// Returns the size of a whole row of members.
Size MemberTable::cellSizeForTable(TableView*) {
  constexpr float kRounding = 1;
  return {getContentSize().width + kRounding, Cell::kHeight};
}

TableViewCell* MemberTable::tableCellAtIndex(TableView* table, int index) {
  Cell* cell = table->reuse<Cell>();
  if (!cell) cell = make<Cell>(Cell::kSize);
  const auto& member = members_[static_cast<size_t>(index)];
  cell->setIsRemoving(removing_);
  cell->setData(member);
  return cell;
}

void MemberTable::onTouchByCellElement(QZListTableCell* cell, int) {
  // The reference keeps the member alive while the callback reloads the table. Free places are
  // ignored.
  if (const Ref<Member> member = static_cast<Cell*>(cell)->getData()) tapped_(member);
}
