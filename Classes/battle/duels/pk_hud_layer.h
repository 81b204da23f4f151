#pragma once
#include "Classes/battle/hud/hud_layer.h"

class QZRoleObj;

/// What a duel tells at the window's edges: both fighters, and the time that they have left.
class QZPKHUDLayer final : public QZHUDLayer {
 public:
  static QZPKHUDLayer* create(QZHUDDelegate* delegate) { return make<QZPKHUDLayer>(delegate); }
  bool init(QZHUDDelegate* delegate) override;

  void createHostRoleBar(const QZRoleObj& hero);    ///< on the left; `updateRoleHp` and the like change it
  void createDeputyRoleBar(const QZRoleObj& hero);  ///< on the right
  void updateRivalHp(const QZRoleObj& rival);
  void updateRivalMp(const QZRoleObj& rival);
  void updateRivalHyperEnergy(const QZRoleObj& rival);

  void updateFightTime(float seconds);
  void showFight();  ///< it begins

  /// Between two devices: how many milliseconds late he is. Hidden until it is known.
  void updateHostLatency(long milliseconds);
  void updateDeputyLatency(long milliseconds);

 private:
  void addMenu() override {}  // nobody looks into his bag here
  Ref<QZRoleInfoBar> rival_;
  Ref<Label> time_, hostLatency_, deputyLatency_;
};
