#pragma once
#include "engine/core/geometry.h"

/// A knockback. The low byte of the flags is its `Way`.
struct QZImpulse {
  enum Way : unsigned short {
    VECTOR = 0,         ///< the impulse is (x, y)
    AWAY = 1,           ///< away from the origin of the hit; x is the strength
    AWAY_UPRIGHT = 2,   ///< away from the origin, but only up or down
    AWAY_SIDEWAYS = 3,  ///< away from the origin, but only to the left or right
    TO_ORIGIN = 4,      ///< to the origin, in x seconds
    WAY = 0xff,         ///< mask for the ways
    MIRROR_X = 0x100,   ///< reverses x if the hit is mirrored
    MIRROR_Y = 0x200,
    CANCEL_LAST = 0x400,  ///< cancels the previous knockback first
    STOP = 0x800,         ///< stops the target's own movement first
  };
  unsigned short flags = 0;
  engine::Point strength;

  int way() const { return flags & WAY; }
  bool has(unsigned short flag) const { return flags & flag; }
};
