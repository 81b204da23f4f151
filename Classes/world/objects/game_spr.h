#pragma once
#include "Classes/world/objects/movable_spr.h"

/// A fighter's sprite. It can leave ghosts behind: copies of the current picture that fade out.
class QZGameSpr : public QZMovableSpr {
 public:
  static QZGameSpr* create(QZMovableObj* fighter) { return make<QZGameSpr>(fighter); }

  void setFollowingGhostsEnabled(bool enabled);
  bool getFollowingGhostsEnabled() const { return isScheduled(&QZGameSpr::ghostSchedule); }
  /// Adds one ghost, which grows or shrinks to this scale.
  void addScaledGhost(float scale);

 private:
  void ghostSchedule(float);
  Node* addGhost(float lifetime);
};
