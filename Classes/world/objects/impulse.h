#pragma once
#include "engine/core/geometry.h"

/// A knockback: how a blow moves whom it hits. The low byte of the flags says which way.
struct QZImpulse {
  enum Way : unsigned short {
    AWAY = 1,           ///< from where the blow came, as strong as x
    AWAY_UPRIGHT = 2,   ///< only up or down
    AWAY_SIDEWAYS = 3,  ///< only to the left or right
    TO_ORIGIN = 4,      ///< there, in x seconds
    WAY = 0xff,         ///< any other: by (x, y)
    MIRROR_X = 0x100,   ///< when the blow was mirrored
    MIRROR_Y = 0x200,
    CANCEL_LAST = 0x400,  ///< what still moves it from before
    STOP = 0x800,         ///< its own movement
  };
  unsigned short flags = 0;
  engine::Point strength;

  int way() const { return flags & WAY; }
  bool has(unsigned short flag) const { return flags & flag; }
};
