#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

struct QZPKRivalInfo;

/// The arena: how the player stands, four others whom he may challenge, and who has challenged him.
class QZPKBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZPKBoardLayer* create() { return make<QZPKBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void loadLayerResources() override;
  void ask(bool refresh);
  void update();
  Node* createSelf();
  Node* createRival(const QZPKRivalInfo& rival);
  Node* createLog();
  void askToRefresh(Object*);
  void challenge(int rid, bool revenge);
  void showPaths(Object*);

  Ref<Node> content_;
};
