#pragma once
#include "Classes/battle/hud/hud_layer.h"

class QZRoleObj;

/// The display of a duel: both heroes and the remaining time.
class QZPKHUDLayer final : public QZHUDLayer {
 public:
  static QZPKHUDLayer* create(QZHUDDelegate* delegate) { return make<QZPKHUDLayer>(delegate); }
  bool init(QZHUDDelegate* delegate) override;

  void createHostRoleBar(const QZRoleObj& hero);    ///< on the left; updated by `updateRoleHp` and the like
  void createDeputyRoleBar(const QZRoleObj& hero);  ///< on the right
  void updateRivalHp(const QZRoleObj& rival);
  void updateRivalMp(const QZRoleObj& rival);
  void updateRivalHyperEnergy(const QZRoleObj& rival);

  void updateFightTime(float seconds);
  void showFight();  ///< shows the start of the fight

  /// The latency of each player in an online duel, in milliseconds. Hidden until it is known.
  void updateHostLatency(long milliseconds);
  void updateDeputyLatency(long milliseconds);

 private:
  void addMenu() override {}  // the bag can't be opened here
  Ref<QZRoleInfoBar> rival_;
  Ref<Label> time_, hostLatency_, deputyLatency_;
};
