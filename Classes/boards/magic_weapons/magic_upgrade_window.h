#pragma once
#include "Classes/boards/alchemy/enhancement_window.h"

class QZEquipItem;

/// What the next level would make of a magic weapon, and what it costs. The player may go on from level to level.
class QZMagicUpgradeWindow : public QZEnhancementWindow {
 public:
  static QZMagicUpgradeWindow* create(QZEquipItem* weapon) { return make<QZMagicUpgradeWindow>(weapon); }
  using QZEnhancementWindow::init;
  bool init(QZEquipItem* weapon);

 private:
  void update();
  void upgrade(Object*);

  Ref<QZEquipItem> weapon_;
  Ref<Node> price_;
};
