/*
 * Turns a help topic into pages of pictures. requireHelpDataSource collects the topic's page ids
 * from the player, the data source maps an index to an id, and a cell loads the picture with that
 * id. QZHelpTable puts these cells into a page view.
 */
#include "Classes/boards/help/help_pages.h"

#include "Classes/account/player.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

class QZHelpPageCell : public TableViewCell {
 public:
  static QZHelpPageCell* create(int id) { return make<QZHelpPageCell>(id); }
  using TableViewCell::init;
  bool init(int id) {
    auto* page = QZSprite::create("interface/help_pages/" + std::to_string(id) + ".png");
    page->setContentSize({360, 240});
    // On a page of the default size, 380 by 260, this leaves 10 on both sides, 5 below and 15
    // above.
    lay(*this, {{page, at(10, 5).by(kBottomLeft)}});
    return true;
  }
};

}  // namespace

// The ids are in a set, so pages appear in ascending order: for 7, 3 and 5, index 0 gives 3. The
// page count is set separately from the ids, so the index is checked against both.
int QZHelpTableDataSource::getHelpCellIdByIdx(int index) const {
  const std::set<int>& ids = getCell();
  if (index < 0 || index >= getPageCount() || index >= static_cast<int>(ids.size())) return 0;
  return *std::next(ids.begin(), index);
}

TableViewCell* QZHelpTableDataSource::tableCellAtIndex(TableView*, int index) {
  return QZHelpPageCell::create(getHelpCellIdByIdx(index));
}

/// Defined here, since the bag's module can't use the boards.
QZHelpTableDataSource* QZBagManager::requireHelpDataSource(int tag, QZHelpTableDataSource*) const {
  const std::vector<int>& pages = player().getHelpListByTag(tag);
  auto* help = fresh<QZHelpTableDataSource>();
  help->setTag(tag);
  help->setIsDirty(true);
  help->setCell({pages.begin(), pages.end()});
  help->setPageCount(static_cast<int>(pages.size()));
  return help;
}

bool QZHelpTable::initWithDataSource(QZHelpTableDataSource* source) {
  // Only the tag of the given source is used. Page counts or ids set on it have no effect, because
  // a new source replaces it.
  source_ = QZBagManager::sharedManager()->requireHelpDataSource(source->getTag(), source);
  return initWithScrollView(TableView::create(source_, source_->getPageSize()));
}
