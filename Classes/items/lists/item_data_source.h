#pragma once
#include <climits>
#include <functional>
#include <vector>

#include "Classes/items/item.h"
#include "engine/core/geometry.h"

/// A list of items for a board, divided into pages with a grid of cells.
class QZItemDataSource : public Object {
 public:
  using Items = std::vector<Ref<QZItem>>;
  struct Grid {
    unsigned columns = 4, rows = 4;
    bool fullPages = true;  ///< whether empty cells fill the last page
    unsigned minPages = 0;
    unsigned openCells = UINT_MAX;  ///< the number of cells that aren't locked
    Size pageSize{200, 200};
  };
  struct Page {
    unsigned first = 0;      ///< index in the list
    unsigned items = 0;      ///< number of items on this page
    unsigned cells = 0;      ///< number of cells, including empty ones
    unsigned openCells = 0;  ///< number of cells on this page that aren't locked
  };

  void setItems(Items items, const Grid& grid) { items_ = std::move(items), grid_ = grid; }
  const Items& getItems() const { return items_; }
  const Grid& getGrid() const { return grid_; }
  bool isEmpty() const { return items_.empty(); }
  /// Returns the amount of an item that the list offers.
  virtual unsigned getAmountOf(const QZItem& item) const { return item.getAmount(); }
  /// Returns this list, updated if the bag has changed.
  virtual QZItemDataSource* current();

  unsigned getPageCount() const;
  Page getPage(unsigned index) const;

  QZ_PROPERTY(bool, getIsDirty, setIsDirty);  ///< true after a change of the bag
  QZ_PROPERTY(int, getTag, setTag);           ///< the list's number in the cache

 private:
  Items items_;
  Grid grid_;
};

/// Creates a list for a single board, which is updated like the others:
///   chooseItem(*this, listOf([target] { return generateExtractItems(target); }), …);
QZItemDataSource* listOf(std::function<QZItemDataSource::Items()> build, const QZItemDataSource::Grid& grid = {});
