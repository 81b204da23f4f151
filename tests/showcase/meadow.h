#pragma once
#include "engine/figures/skeleton_node.h"
#include "engine/lists/table_view.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"

namespace showcase {

/// By day: choose where to go from the list, walk about with the arrow keys, and set off.
class Meadow : public engine::Scene, public engine::TableViewDataSource, public engine::TableViewDelegate {
 public:
  bool init() override;

 private:
  int numberOfCellsInTableView(engine::TableView*) override;
  engine::TableViewCell* tableCellAtIndex(engine::TableView* table, int index) override;
  engine::Size cellSizeForTable(engine::TableView*) override { return {170, 28}; }
  void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;

  void keyDown(engine::Object* control);
  void keyUp(engine::Object* control);
  void walk(float seconds);
  void setOff(engine::Object* button);

  engine::Ref<engine::SkeletonNode> knight_;
  engine::Ref<engine::Label> goal_;
  int chosen_ = 0, way_ = 0;
};

}  // namespace showcase
