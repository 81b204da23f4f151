#pragma once
#include "Classes/world/objects/movable_obj.h"

/// How a bullet leaves its hero, beside what its record says. Without a word it starts from his centre and looks the
/// way he does, it is heard, and a hurt takes it away.
struct Blow {
  static constexpr unsigned kItsOwn = ~0u, kSilent = 0;

  unsigned sound = kItsOwn;  ///< the one with its number
  Point from = kNoPlace;
  Point ahead;             ///< from there, and up
  float delay = 0;         ///< seconds; a blow can't wait, what flies can
  float angle = 0;         ///< degrees; it flies so much higher
  float speed = 1;         ///< it flies so many times as fast
  bool mirrored = false;   ///< looks the other way
  QZGameObj* target = {};  ///< it goes after him, if it can
  Point to = kNoPlace;     ///< where a curve ends …
  Point curve = kNoPlace;  ///< … and what it bends towards
  float critical = 0;      ///< what a critical hit is worth; 0 = as much as any of his
  float extra = 0;         ///< damage, beside that of his strength
  bool stays = false;      ///< whatever becomes of the skill
};

/// Where a skill looks for somebody: on the part of the map that everybody sees, however wide his screen is.
struct Ahead {
  static constexpr Size kView{568, 360};

  float behind = 16;           ///< a little behind him, too
  float below = 0, above = 0;  ///< the view
  Size reach = kView;
  // He may have gone on since.
  Point from = kNoPlace;
  int orientation = -1;
};
