/*
 * Lays out groups of rewards in a small alert window. For each group with items, init() creates
 * the cells, arranges them with gridOf() and puts the group's caption above them. stack() joins
 * these parts, and a scroll view takes over if they are too tall. The cells of all groups are also
 * collected in cells_, through which the other two methods change them after init().
 */
#include "Classes/boards/items/rewards_window.h"

#include <algorithm>

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kCell{64, 63};
constexpr float kGap = 10;
constexpr size_t kInOneRow = 4, kMaxColumns = 5, kMaxRows = 3;

/// Returns the number of columns. Up to four items stand in one row, more in three to five columns.
size_t columnsFor(size_t count) {
  if (count <= kInOneRow) return std::max<size_t>(count, 1);
  // Takes the fewest columns that keep to three rows: 9 items fit in 3 columns, 10 need 4, since
  // (10 - 1) / 3 + 1 = 4 rows. From 16 items on, even 5 columns give more than three rows.
  size_t columns = 3;
  while (columns < kMaxColumns && (count - 1) / columns + 1 > kMaxRows) ++columns;
  return columns;
}

// Gaps lie only between cells: three rows are 3 * 63 + 2 * 10 = 209 high.
Size grid(size_t columns, size_t rows) {
  const auto [x, y] = std::pair(static_cast<float>(columns), static_cast<float>(rows));
  return {kCell.width * x + kGap * (x - 1), kCell.height * y + kGap * (y - 1)};
}

Node* gridOf(const std::vector<QZGiftCell*>& cells) {
  const size_t columns = columnsFor(cells.size());
  Node* all = Node::create();
  all->setContentSize(grid(columns, (cells.size() + columns - 1) / columns));
  for (size_t i = 0; i < cells.size(); ++i) {
    const Point step{static_cast<float>(i % columns), static_cast<float>(i / columns)};
    lay(*all, {{cells[i], at(kTopLeft, kCell.width / 2 + step.x * (kCell.width + kGap),
                             -kCell.height / 2 - step.y * (kCell.height + kGap))}});
  }
  return all;
}

/// Places the nodes below each other.
Node* stack(const std::vector<Node*>& parts) {
  // Each part adds a gap, one too many in all, so the sum starts at minus one gap. Without parts
  // it would stay at -10, hence the limit to 0 below.
  Size size{0, -kGap};
  for (const Node* part : parts)
    size = {std::max(size.width, part->getContentSize().width), size.height + part->getContentSize().height + kGap};
  size.height = std::max(size.height, 0.f);
  Node* all = Node::create();
  all->setContentSize(size);
  float y = size.height;
  for (Node* part : parts) {
    lay(*all, {{part, at(0, y).by(kTopLeft)}});
    y -= part->getContentSize().height + kGap;
  }
  return all;
}

}  // namespace

bool QZCampaignRewardsLayer::init(const std::vector<RewardGroup>& groups, std::string_view caption, bool showDetail) {
  constexpr float kSides = 80, kMin = 200, kHead = 50, kFoot = 50;
  std::vector<Node*> parts;
  for (const auto& [words, items] : groups) {
    if (items.empty()) continue;
    std::vector<QZGiftCell*> cells;
    for (const auto& item : items) {
      cells.push_back(QZGiftCell::create(item));
      if (showDetail) cells.back()->showImprovements();
    }
    cells_.insert(cells_.end(), cells.begin(), cells.end());
    if (!words.empty()) parts.push_back(text(words, {12}));
    parts.push_back(gridOf(cells));
  }
  Node* all = stack(parts);
  // The height limit of three rows applies to the whole stack, captions included. Two groups of
  // one row each with captions can still fit.
  const Size whole = all->getContentSize(), view{whole.width, std::min(whole.height, grid(1, kMaxRows).height)};
  Label* title = text(caption, {12, kRed});
  // The frame's size must be known before the base class's init(), so contents and title are built
  // and measured first.
  const float width = std::max({view.width + kSides, title->getContentSize().width + kSides, kMin});
  if (!QZAlertLayer::init({width, view.height + kHead + kFoot}, {})) return false;
  if (whole.height > view.height) all = QZScrollView::createForReading(view, all);
  lay(*getBackground(), {{all, at(kBottom, -view.width / 2, kFoot).by(kBottomLeft)}, {title, at(kTop, 0, -35)}});
  return true;
}

void QZCampaignRewardsLayer::setIsPreview(bool preview) {
  for (const auto& cell : cells_) cell->setIsPreview(preview);
}

void QZCampaignRewardsLayer::hideAmounts() {
  for (const auto& cell : cells_) cell->setGiftNum(0);
}
