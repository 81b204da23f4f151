#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/table_view.h"

/// Gets the touches on the pages of a carousel.
class QZLoopPageViewDelegate : public virtual Watchable {
 public:
  virtual void loopPageViewTouched(int index) = 0;
};

/// A page of a carousel. Two cells may show the same content: the page and its copy.
class QZLoopTableCell : public TableViewCell {
 public:
  QZLoopTableCell() { setCascadeOpacityEnabled(true); }

  virtual void setEnabled(bool /*enabled*/) {}
  QZ_PROPERTY(Weak<QZLoopPageViewDelegate>, getLoopDelegate, setLoopDelegate);
  QZ_PROPERTY(int, getContentIndex, setContentIndex, -1);
};

/// The table in a QZLoopPageView. Its data source returns a copy of the last page, then all pages, then a copy of the
/// first page. It also sets the delegate of each cell.
class QZLoopTable : public TableView {
 public:
  static QZLoopTable* create(TableViewDataSource* source, Size viewSize, Node* container = nullptr);

  // Public API, unused in this repository. These values are only stored.
  QZ_PROPERTY(Weak<QZLoopPageViewDelegate>, getLoopDelegate, setLoopDelegate);
  QZ_PROPERTY(bool, getKeepDirection, setKeepDirection);

  void setEnable(bool enabled);  ///< applies to the cells
};
