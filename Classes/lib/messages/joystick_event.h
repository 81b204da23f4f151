#pragma once

/// The player's input. Online fights send these numbers.
enum JOYSTICK_EVENT : int {
  JOYSTICK_NONE = -1,
  JOYSTICK_JUMP = 0,
  JOYSTICK_ATTACK = 1,
  JOYSTICK_HYPER = 2,
  JOYSTICK_MAGIC = 3,
  JOYSTICK_SKILL = 4,  ///< plus the slot, 1 to 4
  /// The first of eight directions each, clockwise from up: for a slight push of the stick, and for a full one.
  JOYSTICK_WALK = 10,
  JOYSTICK_RUN = 18,
  JOYSTICK_RUN_RIGHT = 20,
  JOYSTICK_RUN_DOWN = 22,
  JOYSTICK_RUN_LEFT = 24,
  JOYSTICK_LET_GO = 26,  ///< the stick was released
};

constexpr bool isSkillButton(int event) { return JOYSTICK_SKILL < event && event < JOYSTICK_WALK; }
/// Returns whether the input is an attack of the hero itself, which can hurt an opponent nearby.
constexpr bool isStrike(int event) { return event == JOYSTICK_ATTACK || isSkillButton(event); }
