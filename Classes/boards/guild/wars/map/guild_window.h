#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A guild on the guilds' map: its size, and buttons to visit it, to join it, or for a war.
class QZGuildIslandEntranceLayer final : public QZAlertFrameLayer {
 public:
  static QZGuildIslandEntranceLayer* create(QZGuildInfo* guild) { return make<QZGuildIslandEntranceLayer>(guild); }
  using QZAlertFrameLayer::init;
  bool init(QZGuildInfo* guild);

 private:
  void showActions();
  void act(Object* sender);
  void apply();
  void declareWar();
  void showWar();
  void declare(bool needCost);

  Ref<QZGuildInfo> guild_;
  Ref<Node> actions_;
};
