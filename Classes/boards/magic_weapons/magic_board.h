#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class MagicValues;
class QZEquipItem;

/// One magic weapon: its skill, its values and its elements. Here it gets better, or is reset.
class QZMagicBoardLayer : public QZAlertFrameLayer {
 public:
  static QZMagicBoardLayer* create(QZEquipItem* weapon) { return make<QZMagicBoardLayer>(weapon); }
  using QZAlertFrameLayer::init;
  bool init(QZEquipItem* weapon);

 private:
  void update();
  void upgrade(Object*);
  void reset(Object*);
  void explain(Object*);
  void describe(Object*);

  Ref<QZEquipItem> weapon_;
  Ref<Label> level_;
  Ref<MagicValues> values_;
  Ref<Node> icon_;
};
