#include "Classes/boards/items/rewards_window.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kCell{64, 63};
constexpr float kGap = 10;
constexpr size_t kInOneRow = 4, kMostColumns = 5, kMostRows = 3;

/// As few columns as keep all of it in view.
size_t columnsFor(size_t count) {
  if (count <= kInOneRow) return std::max<size_t>(count, 1);
  size_t columns = 3;
  while (columns < kMostColumns && (count - 1) / columns + 1 > kMostRows) ++columns;
  return columns;
}

Size grid(size_t columns, size_t rows) {
  const auto [x, y] = std::pair(static_cast<float>(columns), static_cast<float>(rows));
  return {kCell.width * x + kGap * (x - 1), kCell.height * y + kGap * (y - 1)};
}

}  // namespace

bool QZCampaignRewardsLayer::init(const QZItemDataSource::Items& items, std::string_view caption, bool showDetail) {
  constexpr float kSides = 80, kLeast = 200, kHead = 50, kFoot = 50;
  const size_t columns = columnsFor(items.size()), rows = (items.size() + columns - 1) / columns;
  const Size all = grid(columns, rows), view = grid(columns, std::min(rows, kMostRows));
  if (!QZAlertLayer::init({std::max(view.width + kSides, kLeast), view.height + kHead + kFoot}, {})) return false;

  grid_ = Node::create();
  grid_->setContentSize(all);
  for (size_t i = 0; i < items.size(); ++i) {
    QZGiftCell* cell = QZGiftCell::create(items[i]);
    if (showDetail) cell->showImprovements();
    const Point step{static_cast<float>(i % columns), static_cast<float>(i / columns)};
    lay(*grid_, {{cell, at(kTopLeft, kCell.width / 2 + step.x * (kCell.width + kGap),
                           -kCell.height / 2 - step.y * (kCell.height + kGap))}});
  }
  Node* shown = rows > kMostRows ? QZScrollView::createForReading(view, grid_) : grid_.get();
  lay(*getBackground(), {{shown, at(kBottom, -view.width / 2, kFoot).by(kBottomLeft)},
                         {text(caption, {12, {255, 0, 0}}), at(kTop, 0, -35)}});
  return true;
}

void QZCampaignRewardsLayer::setIsPreview(bool preview) {
  for (const auto& cell : grid_->getChildren()) static_cast<QZGiftCell*>(cell.get())->setIsPreview(preview);
}
