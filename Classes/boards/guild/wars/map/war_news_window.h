#pragma once
#include "Classes/ui/windows/alert_frame_layer.h"

/// The wars of all guilds: a line for each week, and below it the guilds that fight and their score.
class QZGuildDeclareWarNewsLayer final : public QZAlertFrameLayer {
 public:
  static QZGuildDeclareWarNewsLayer* create() { return make<QZGuildDeclareWarNewsLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void showNews();
  Ref<Node> list_;
};
