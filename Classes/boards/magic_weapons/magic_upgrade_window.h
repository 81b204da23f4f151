#pragma once
#include "Classes/boards/alchemy/enhancement_window.h"

class QZEquipItem;

/// Shows the effect and the price of a magic weapon's next level. The window stays open for further levels.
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
