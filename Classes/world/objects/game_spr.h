#pragma once
#include "Classes/world/objects/movable_spr.h"

/// A fighter's picture. One in a rush leaves images of himself behind, which fade.
class QZGameSpr : public QZMovableSpr {
 public:
  static QZGameSpr* create(QZMovableObj* fighter) { return make<QZGameSpr>(fighter); }

  void setFollowingGhostsEnabled(bool enabled);
  bool getFollowingGhostsEnabled() const { return isScheduled(&QZGameSpr::ghostSchedule); }
  /// One that grows (or shrinks) to this scale.
  void addScaledGhost(float scale);

 private:
  void ghostSchedule(float);
  Node* addGhost(float lifetime);
};
