#pragma once
#include "Classes/world/objects/movable_obj.h"

/// Options for starting a bullet, besides the values in its record. By default the bullet starts at the hero's centre,
/// faces the same way, plays its own sound, and disappears if the hero is hurt.
struct Blow {
  static constexpr unsigned kItsOwn = ~0u, kSilent = 0;

  unsigned sound = kItsOwn;  ///< the sound with the bullet's own id
  Point from = kNoPlace;
  Point ahead;             ///< offset from the start: forwards, and up
  float delay = 0;         ///< in seconds; only for flying bullets
  float angle = 0;         ///< launch angle of a flying bullet, in degrees; 0: that of its record
  float speed = 1;         ///< speed factor; not for bullets that fly straight
  bool mirrored = false;   ///< faces the other way
  QZGameObj* target = {};  ///< target of a homing bullet
  Point to = kNoPlace;     ///< end point of a curve
  Point curve = kNoPlace;  ///< control point of the curve
  float critical = 0;      ///< factor for critical hits; 0: the hero's own
  float extra = 0;         ///< damage that is added to the bullet's
  bool stays = false;      ///< stays when the skill is interrupted
};

/// The area in which a skill searches for a target. It doesn't depend on the screen size, so that it is the same for
/// all players.
struct Ahead {
  static constexpr Size kView{568, 360};

  float behind = 16;           ///< distance behind the hero that is searched, too
  float below = 0, above = 0;  ///< distance below and above the view that is searched, too
  Size reach = kView;
  // The start of the search. Set it if the hero has moved since the skill began.
  Point from = kNoPlace;
  int orientation = -1;
};
