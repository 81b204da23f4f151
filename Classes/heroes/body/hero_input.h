#pragma once
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/messages/joystick_event.h"

/// What the player asks of his hero. What he can't do at once he is asked again in each frame, for a moment: a button
/// that was pressed a little too early still counts (input buffering). A jump or a skill waits for the end of his
/// blow, however often the player goes on striking.
class HeroInput {
 public:
  void setRole(QZRoleObj* hero) { hero_ = hero; }
  // A JOYSTICK_EVENT: a button, or a direction of the stick. `skill`: what lies in that slot; 0: as on the screen
  void press(int event, unsigned skill = 0);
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
  int direction_ = JOYSTICK_NONE;  // of the stick
  bool runs_ = false, attacks_ = false, jumps_ = false;
  int wish_ = JOYSTICK_NONE;
  unsigned skill_ = 0;  // that he wishes
  float wishLasts_ = 0;
};
