#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/table_view.h"

class QZListTableCell;
class QZShieldLayer;

/// Hears what a finger does to the parts of a list's cells. Cells tell their list, which tells its board.
class QZListTableCellDelegate : public virtual Watchable {
 public:
  virtual void onTouchByCellElement(QZListTableCell* /*cell*/, int /*element*/) {}
  virtual void onTouchByCellElementWithExtraObj(QZListTableCell* /*cell*/, int /*element*/, Object* /*about*/) {}
  /// A cell that left with an effect has gone.
  virtual void onCellRemovedFinished(QZListTableCell* /*cell*/, int /*element*/) {}
};

/// A row of one of the game's lists.
class QZListTableCell : public TableViewCell {
 public:
  static QZListTableCell* create() { return make<QZListTableCell>(); }
  QZListTableCell() { setCascadeOpacityEnabled(true); }

  /// Cells with buttons switch them.
  virtual void setEnabled(bool /*enabled*/) {}

  QZ_PROPERTY(Weak<QZListTableCellDelegate>, getCellDelegate, setCellDelegate);
  QZ_PROPERTY(Weak<QZShieldLayer>, getShieldForTouchRegister, setShieldForTouchRegister);  ///< kept for the board
};
