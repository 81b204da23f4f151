#pragma once
#include <climits>
#include <functional>
#include <vector>

#include "Classes/items/item.h"
#include "engine/core/geometry.h"

/// A list of items as a board shows it: cut into pages, each a grid of cells.
class QZItemDataSource : public Object {
 public:
  using Items = std::vector<Ref<QZItem>>;
  struct Grid {
    unsigned columns = 4, rows = 4;
    bool fullPages = true;  ///< empty cells fill them up
    unsigned minPages = 0;
    unsigned openCells = UINT_MAX;  ///< those after them are locked
    Size pageSize{200, 200};
  };
  struct Page {
    unsigned first = 0;      ///< of the list's items
    unsigned items = 0;      ///< as many are here
    unsigned cells = 0;      ///< with the empty ones
    unsigned openCells = 0;  ///< of these
  };

  void setItems(Items items, const Grid& grid) { items_ = std::move(items), grid_ = grid; }
  const Items& getItems() const { return items_; }
  const Grid& getGrid() const { return grid_; }
  bool isEmpty() const { return items_.empty(); }
  /// How many of it the list offers.
  virtual unsigned getAmountOf(const QZItem& item) const { return item.getAmount(); }
  /// The same list, built anew if the bag has changed since.
  virtual QZItemDataSource* current();

  unsigned getPageCount() const;
  Page getPage(unsigned index) const;

  QZ_PROPERTY(bool, getIsDirty, setIsDirty);  ///< the bag has changed since
  QZ_PROPERTY(int, getTag, setTag);           ///< under which the cache has it

 private:
  Items items_;
  Grid grid_;
};

/// A list of a board's own, which follows what the player has like the others do:
///   chooseItem(*this, listOf([target] { return generateExtractItems(target); }), …);
QZItemDataSource* listOf(std::function<QZItemDataSource::Items()> build, const QZItemDataSource::Grid& grid = {});
