#pragma once
#include <array>

#include "Classes/heroes/role_obj.h"

/// What the player asks of his hero. What he can't do at once he is asked again in each frame, for a moment: a button
/// that was pressed a little too early still counts.
class HeroInput {
 public:
  /// What the controls say.
  enum EVENT : int {
    NOTHING = -1,
    JUMP = 0,
    ATTACK = 1,
    HYPER = 2,
    SKILL_1 = 5,  ///< to 8, by their slots
    WALK = 10,    ///< eight directions, clockwise from straight up
    RUN = 18,     ///< the same, with the stick pushed further
    STICK_RELEASED = 26,
  };
  void setRole(QZRoleObj* hero) { hero_ = hero; }
  void press(int event);
  void release(int event);
  void releaseAll();
  /// Once a frame, after the fight has gone on: what has just become possible happens before anybody sees a pause.
  void update(float seconds);

 private:
  enum { UP, UP_RIGHT, RIGHT, DOWN_RIGHT, DOWN, DOWN_LEFT, LEFT, UP_LEFT };
  int side() const;  ///< -1, 0 or 1
  bool tryTo(int event);
  bool jump();
  void steer();

  Weak<QZRoleObj> hero_;
  int direction_ = NOTHING;  // of the stick
  bool runs_ = false, attacks_ = false;
  int wish_ = NOTHING;
  float wishLasts_ = 0;
};
