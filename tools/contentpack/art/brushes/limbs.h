#pragma once
#include <vector>

#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A piece of a fighter's body, or a trail that his weapon leaves. He looks to the right.
struct Limb {
  const char* name;
  Size size;
  Point joint;  ///< where it turns, from its lower left corner
  void (*draw)(const Pen& pen, const Look& look);
};
const std::vector<Limb>& limbs();
engine::Image paintLimb(const Limb& limb, const Look& look);

void drawWeapon(const Pen& pen, const Look& look);  ///< weapons.cpp: held in its middle

// blows.cpp: what it leaves in the air when it is fast
void drawCut(const Pen& pen, const Look& look);     ///< a crescent before him
void drawRing(const Pen& pen, const Look& look);    ///< around him, seen from a little above
void drawWheel(const Pen& pen, const Look& look);   ///< upright, in front of him
void drawThrust(const Pen& pen, const Look& look);  ///< straight ahead
void drawBurst(const Pen& pen, const Look& look);   ///< out of the ground

// flying_sword.cpp: what heroes ride. It points to the right; its sheath fits over the blade.
extern const Limb kFlyingSword, kSheath;
extern const Limb kWing;  ///< wing.cpp: what he wears on his back

/// hero_bullets.cpp: false when the caption names none of its brushes.
bool paintHeroBullet(Drawing& drawing, const PictureEntry& wanted);

}  // namespace art
