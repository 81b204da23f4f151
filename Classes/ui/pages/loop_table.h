#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/table_view.h"

/// A listener: it hears which of a loop's pages was touched.
class QZLoopPageViewDelegate : public virtual Watchable {
 public:
  virtual void loopPageViewTouched(int index) = 0;
};

/// One page of a loop. Two of them may show the same content: the page itself and its copy at the other end.
class QZLoopTableCell : public TableViewCell {
 public:
  QZLoopTableCell() { setCascadeOpacityEnabled(true); }

  virtual void setEnabled(bool /*enabled*/) {}
  QZ_PROPERTY(Weak<QZLoopPageViewDelegate>, getLoopDelegate, setLoopDelegate);
  QZ_PROPERTY(int, getContentIndex, setContentIndex, -1);
};

/// The table in a QZLoopPageView. Its data source gives a copy of the last page, then all pages, then a copy of the
/// first one; it hands the loop's delegate on to the cells.
class QZLoopTable : public TableView {
 public:
  static QZLoopTable* create(TableViewDataSource* source, Size viewSize, Node* container = nullptr);

  QZ_PROPERTY(Weak<QZLoopPageViewDelegate>, getLoopDelegate, setLoopDelegate);
  QZ_PROPERTY(bool, getKeepDirection, setKeepDirection);  ///< kept for the board

  void setEnable(bool enabled);  ///< the cells
};
