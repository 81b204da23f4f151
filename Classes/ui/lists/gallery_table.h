#pragma once
#include "Classes/ui/lists/cell_table.h"

class QZGalleryTable;

/// A listener that follows a gallery's cells, to let them grow or fade, and hears which one stands in the middle.
class QZGalleryTableDelegate : public virtual Watchable {
 public:
  /// 0 is the left edge of the view, .5 its middle, 1 its right edge.
  virtual void tableCellPosInViewUpdated(QZGalleryTable*, TableViewCell*, float /*place*/) {}
  virtual void tableCellWillBeUnCentered(QZGalleryTable*, TableViewCell*) {}
  virtual void tableCellWillBeCentered(QZGalleryTable*, TableViewCell*) {}
  virtual void tableCellDidBeCentered(QZGalleryTable*, TableViewCell*) {}
};

/// A carousel: cards in a row, one of which always comes to rest in the middle.
class QZGalleryTable : public CellTable {
 public:
  static QZGalleryTable* create(Size viewSize) { return make<QZGalleryTable>(viewSize); }
  QZGalleryTable() { setDirection(Direction::horizontal); }

  QZ_PROPERTY(Weak<QZGalleryTableDelegate>, getGalleryTableDelegate, setGalleryTableDelegate);

  void alignCellToCenter(int index, bool animated);
  void alignCenterCell();  ///< the one that is nearest
  TableViewCell* getLastCenteredCell() const { return cellAtIndex(centred_); }

  /// To the first cards.
  void reset() override;
  float calcCellPosInView(const TableViewCell* cell) const;

  void didScroll() override;

  // --- Public API, unused in this repository
  void alignNextCellToCenter();
  void alignPrevCellToCenter();
  /// False when there are none.
  bool getCellIdxInView(int& first, int& last) const;

 protected:
  void letGo() override;
  void dropTouches() override;

 private:
  void placeAt(Point offset);
  void tellPlaces();

  int centred_ = TableViewCell::kNoIndex;
  bool aligning_ = false;  // on its way there
  bool placing_ = false;   // in one step: nothing comes to rest on the way
};
