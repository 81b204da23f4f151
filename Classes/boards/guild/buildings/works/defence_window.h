#pragma once
#include "Classes/features/guild/defence.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The monster that attacks a building of the guild, and the rewards for the first member who defeats it.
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
