#pragma once
#include "Classes/world/objects/movable_obj.h"

/// An attack on its way.
class QZBulletObj : public QZMovableObj {
 public:
  enum STATE : int { IDLE = 0, LAUNCHED = 1, COLLISION_OVER = 2, VANISHED = 3 };
  int getState() const { return state_; }
  void vanish() { setState(VANISHED); }
  virtual void setState(int state) { state_ = state; }

 private:
  int state_ = IDLE;
};
