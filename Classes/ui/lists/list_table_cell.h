#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/table_view.h"

class QZListTableCell;
class QZShieldLayer;
class QZSingleButton;

/// A listener to what a finger does to the parts of a list's cells. Cells tell their list, which tells its board.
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

  virtual void setEnabled(bool enabled);  ///< its buttons

  QZ_PROPERTY(Weak<QZListTableCellDelegate>, getCellDelegate, setCellDelegate);
  QZ_PROPERTY(Weak<QZShieldLayer>, getShieldForTouchRegister, setShieldForTouchRegister);  ///< kept for the board

 protected:
  /// A button for it: a tap reports its tag as the element, and a finger that moves on scrolls the list.
  QZSingleButton* element(QZSingleButton* button);

 private:
  void tapped(Object* item);
};

/// A cell that shows a record, and draws itself anew for each one that it gets. Lists of them: `RecordList`.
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
  /// Whether it is the one row that the player has chosen. For `_updateInfo`, to look so.
  QZ_PROPERTY(bool, isChosen, setChosen);

 protected:
  virtual void build() {}  ///< once; its size is known
  virtual void _updateInfo() = 0;

 private:
  Record data_{};
};
