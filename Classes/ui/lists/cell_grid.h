#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZScrollView;

/// Small cells beside each other, four unless it is told otherwise, which share its width. Those that don't fit are
/// scrolled to.
///   grid_ = CellGrid::create({188, 88});
///   grid_->show(cells);
class CellGrid : public Node {
 public:
  static constexpr int kColumns = 4;

  static CellGrid* create(Size view, int columns = kColumns) { return make<CellGrid>(view, columns); }
  using Node::init;
  bool init(Size view, int columns);
  /// In place of those before.
  void show(const std::vector<Ref<Node>>& cells);

 private:
  Ref<QZScrollView> view_;
  int columns_ = kColumns;
};
