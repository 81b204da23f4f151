/*
 * Divides a list of items into pages of cells and lets a board refresh the list it holds. A dirty
 * list from the cache is fetched again by its tag, while one from listOf runs its build function
 * at each call of current. Pages are computed from the items and the grid on demand.
 */
#include "Classes/items/lists/item_data_source.h"

#include <algorithm>

#include "Classes/items/lists/item_data_source_cache.h"

QZItemDataSource* QZItemDataSource::current() {
  QZItemDataSource* filled = getIsDirty() ? QZItemDataSourceCache::sharedCache()->dataSourceForKey(getTag()) : nullptr;
  return filled ? filled : this;
}

unsigned QZItemDataSource::getPageCount() const {
  const auto capacity = grid_.columns * grid_.rows, count = static_cast<unsigned>(items_.size());
  return std::max((count + capacity - 1) / capacity, grid_.minPages);
}

// With 18 items, full pages of 4 by 4 cells and 20 open cells, page 1 has first 16, 2 items and 4
// open cells. The inner minimums keep the unsigned subtractions from wrapping on pages past the
// end.
QZItemDataSource::Page QZItemDataSource::getPage(unsigned index) const {
  const auto capacity = grid_.columns * grid_.rows, count = static_cast<unsigned>(items_.size());
  Page page{.first = index * capacity};
  page.items = std::min(count - std::min(page.first, count), capacity);
  page.cells = grid_.fullPages ? capacity : page.items;
  page.openCells = std::min(grid_.openCells - std::min(page.first, grid_.openCells), page.cells);
  return page;
}

QZItemDataSource* listOf(std::function<QZItemDataSource::Items()> build, const QZItemDataSource::Grid& grid) {
  struct Own : QZItemDataSource {
    QZItemDataSource* current() override {
      setItems(build(), getGrid());
      return this;
    }
    std::function<Items()> build;
  };
  auto* list = fresh<Own>();
  list->build = std::move(build);
  list->setItems(list->build(), grid);
  return list;
}
