#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A ball in a piece's hole: on one panel the player raises it level by level, on the other he breaks its limit. He can
/// take it out, too.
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
  bool breaking_ = false;  // its limit: the other panel is shown
  Ref<Node> content_;
};
