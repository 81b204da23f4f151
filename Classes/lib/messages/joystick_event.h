#pragma once

/// What the player wants. Online fights send these numbers.
enum JOYSTICK_EVENT : int {
  JOYSTICK_NONE = -1,
  JOYSTICK_JUMP = 0,
  JOYSTICK_ATTACK = 1,
  JOYSTICK_HYPER = 2,
  JOYSTICK_MAGIC = 3,
  JOYSTICK_SKILL = 4,  ///< and the slot, 1 to 4
  /// Eight directions, clockwise from up: first those of a light push, then those of a full one.
  JOYSTICK_WALK = 10,
  JOYSTICK_RUN = 18,
  JOYSTICK_RUN_RIGHT = 20,
  JOYSTICK_RUN_DOWN = 22,
  JOYSTICK_RUN_LEFT = 24,
  JOYSTICK_LET_GO = 26,  ///< of the direction
};

constexpr bool isSkillButton(int event) { return JOYSTICK_SKILL < event && event < JOYSTICK_WALK; }
/// What should hurt somebody who stands near.
constexpr bool isStrike(int event) { return event == JOYSTICK_ATTACK || isSkillButton(event); }
