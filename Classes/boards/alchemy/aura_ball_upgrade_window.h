#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The window of an aura ball in a piece of gear. One panel raises its level, the other one its level limit. The ball
/// can also be taken out.
class QZAuraBallUpgradeWindow : public QZAlertFrameLayer, QZItemPageDelegate {
 public:
  static QZAuraBallUpgradeWindow* create(const AuraHole& hole) { return make<QZAuraBallUpgradeWindow>(hole); }
  using QZAlertFrameLayer::init;
  bool init(const AuraHole& hole);

 private:
  void update();
  Node* createBallPanel();
  Node* createUpgradePanel();
  Node* createLimitBreakPanel();

  void pageCellTouched(QZItemPage*, QZItemPageCell* ball, int) override;
  void switchPanel(Object*);
  void upgrade(Object*);
  void breakLimit(Object*);
  void askToUnload(Object*);
  void unload();

  AuraHole hole_;
  bool breaking_ = false;  // true: shows the panel that breaks the level limit
  Ref<Node> content_;
};
