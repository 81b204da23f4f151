#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZScrollView;

/// A scrolling grid of small cells. By default, four of them share a row.
///   grid_ = CellGrid::create({188, 88});
///   grid_->show(cells);
class CellGrid : public Node {
 public:
  static constexpr int kColumns = 4;

  static CellGrid* create(Size view, int columns = kColumns) { return make<CellGrid>(view, columns); }
  using Node::init;
  bool init(Size view, int columns);
  /// Replaces all cells.
  void show(const std::vector<Ref<Node>>& cells);

 private:
  Ref<QZScrollView> view_;
  int columns_ = kColumns;
};
