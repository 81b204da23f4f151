#pragma once
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class QZEquipItem;

/// Lets a piece of equipment cross a disaster: on the left the piece and the material, on the right the legend that it
/// may become.
class QZEquipCrossDisasterWindow : public QZAlertFrameLayer, QZItemPageDelegate {
 public:
  static QZEquipCrossDisasterWindow* create(QZItem* piece) { return make<QZEquipCrossDisasterWindow>(piece); }
  using QZAlertFrameLayer::init;
  bool init(QZItem* piece);
  void onEnter() override;

 private:
  void update();
  void pageCellTouched(QZItemPage*, QZItemPageCell* result, int) override;
  void cross(Object*);
  void crossed(QZEquipItem* legend);

  Ref<ItemSlots> slots_;
  Ref<QZEquipItem> legend_;  // that the last one has become, until he chooses another
  Ref<QZItemPageCell> result_;
  Ref<Label> probability_, level_;
  Ref<CostLine> cost_;
};
