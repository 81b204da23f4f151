#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

class MagicValues;
class QZEquipItem;

/// The window of one magic weapon: skill, attributes and elements, with buttons to improve or reset it.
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
