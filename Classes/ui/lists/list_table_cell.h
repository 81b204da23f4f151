#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/table_view.h"

class QZListTableCell;
class QZShieldLayer;
class QZSingleButton;

/// Gets the touches on parts of a list's cells. Cells call their list, which calls its board.
class QZListTableCellDelegate : public virtual Watchable {
 public:
  virtual void onTouchByCellElement(QZListTableCell* /*cell*/, int /*element*/) {}
  virtual void onTouchByCellElementWithExtraObj(QZListTableCell* /*cell*/, int /*element*/, Object* /*about*/) {}
  /// The animation for the removal of a cell has ended. The cell stays until the list is updated.
  virtual void onCellRemovedFinished(QZListTableCell* /*cell*/, int /*element*/) {}
};

/// A row of a list.
class QZListTableCell : public TableViewCell {
 public:
  static QZListTableCell* create() { return make<QZListTableCell>(); }
  QZListTableCell() { setCascadeOpacityEnabled(true); }

  virtual void setEnabled(bool enabled);  ///< applies to its buttons

  QZ_PROPERTY(Weak<QZListTableCellDelegate>, getCellDelegate, setCellDelegate);
  QZ_PROPERTY(Weak<QZShieldLayer>, getShieldForTouchRegister, setShieldForTouchRegister);  ///< stored for the board

 protected:
  /// Registers a button of the cell. A tap calls the delegate with the button's tag as `element`; a moving finger
  /// scrolls the list.
  QZSingleButton* element(QZSingleButton* button);

 private:
  void tapped(Object* item);
};

/// A cell that shows a record. It is reused for other records. `RecordList` is a list of such cells.
///   struct ServerCell : RecordCell<ServerInfo> {
///     void build() override { lay(*this, {{name_ = text("", {14}), at(kCentre)}}); }
///     void _updateInfo() override { name_->setString(getData().name); }
///   };
template <class Data>
class RecordCell : public QZListTableCell {
 public:
  using Record = Data;
  using QZListTableCell::init;
  bool init(Size size) {
    setContentSize(size);
    build();
    return true;
  }

  typename Shown<Record>::type getData() const { return data_; }
  void setData(Record data) {
    data_ = std::move(data);
    _updateInfo();
  }
  /// Whether this row is the selected one. `_updateInfo` can show it differently.
  QZ_PROPERTY(bool, isChosen, setChosen);

 protected:
  /// Creates the content. Called once, after the size is set. In lists with `heightFor`, the height changes later.
  virtual void build() {}
  virtual void _updateInfo() = 0;

 private:
  Record data_{};
};
