#pragma once
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/messages/joystick_event.h"

/// The player's commands. What the hero can't do at once is tried again every frame for a moment, so that a button
/// pressed slightly too early still counts (input buffering). A jump or a skill starts after the current attack, even
/// if the player keeps pressing attack.
class HeroInput {
 public:
  void setRole(QZRoleObj* hero) { hero_ = hero; }
  // Handles a button, or a direction of the stick: `event` is a JOYSTICK_EVENT. For a skill button, `skill` is the
  // skill in that slot; 0: the one on the screen.
  void press(int event, unsigned skill = 0);
  void release(int event);
  void releaseAll();
  /// Call this once a frame after the fight was updated, so that a command that has just become possible starts without
  /// a pause.
  void update(float seconds);

 private:
  enum { UP, UP_RIGHT, RIGHT, DOWN_RIGHT, DOWN, DOWN_LEFT, LEFT, UP_LEFT };
  int side() const;  ///< -1, 0 or 1
  bool tryTo(int event);
  bool jump();
  void steer();

  Weak<QZRoleObj> hero_;
  int direction_ = JOYSTICK_NONE;  // direction of the joystick
  bool runs_ = false, attacks_ = false, jumps_ = false;
  int wish_ = JOYSTICK_NONE;
  unsigned skill_ = 0;  // skill that was requested and hasn't started yet
  float wishLasts_ = 0;
};
