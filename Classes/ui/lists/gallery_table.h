#pragma once
#include "Classes/ui/lists/cell_table.h"

class QZGalleryTable;

/// Observes the positions of a gallery's cells, for example to scale or fade them, and which cell is in the centre.
class QZGalleryTableDelegate : public virtual Watchable {
 public:
  /// 0 is the left edge of the view, .5 its centre, 1 its right edge.
  virtual void tableCellPosInViewUpdated(QZGalleryTable*, TableViewCell*, float /*place*/) {}
  virtual void tableCellWillBeUnCentered(QZGalleryTable*, TableViewCell*) {}
  virtual void tableCellWillBeCentered(QZGalleryTable*, TableViewCell*) {}
  virtual void tableCellDidBeCentered(QZGalleryTable*, TableViewCell*) {}
};

/// A carousel: a row of cards that always stops with a card in the centre.
class QZGalleryTable : public CellTable {
 public:
  static QZGalleryTable* create(Size viewSize) { return make<QZGalleryTable>(viewSize); }
  QZGalleryTable() { setDirection(Direction::horizontal); }

  QZ_PROPERTY(Weak<QZGalleryTableDelegate>, getGalleryTableDelegate, setGalleryTableDelegate);

  void alignCellToCenter(int index, bool animated);
  void alignCenterCell();  ///< centres the nearest cell
  TableViewCell* getLastCenteredCell() const { return cellAtIndex(centred_); }

  /// Scrolls to the first cards.
  void reset() override;
  float calcCellPosInView(const TableViewCell* cell) const;

  void didScroll() override;

  // --- Public API, unused in this repository
  void alignNextCellToCenter();
  void alignPrevCellToCenter();
  /// Returns false if there are no cells.
  bool getCellIdxInView(int& first, int& last) const;

 protected:
  void letGo() override;
  void dropTouches() override;

 private:
  void placeAt(Point offset);
  void tellPlaces();

  int centred_ = TableViewCell::kNoIndex;
  bool aligning_ = false;  // moves to the chosen cell
  bool placing_ = false;   // moves without an animation: cells on the way aren't centred
};
