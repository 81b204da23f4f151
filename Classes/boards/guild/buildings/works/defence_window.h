#pragma once
#include "Classes/features/guild/defence.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// Who attacks a building of the guild, and what it brings to fight them.
class QZGuildMonsterInvasionDefenseAlertLayer final : public QZAlertFrameLayer {
 public:
  using QZAlertFrameLayer::init;
  bool init(QZGuildMonsterInvasionDefenseInfo* info);

 private:
  void showEnemy();
  void showRewards();
  void challenge(Object*);

  Ref<QZGuildMonsterInvasionDefenseInfo> info_;
};
