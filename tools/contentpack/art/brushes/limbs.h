#pragma once
#include <vector>

#include "tools/contentpack/art/hero_look.h"

namespace art {

/// A part of a hero's figure, such as an arm, a weapon or the trail of an attack. The hero faces right.
struct Limb {
  const char* name;
  Size size;
  Point joint;  ///< pivot, from the lower left corner
  void (*draw)(const Pen& pen, const Look& look);
};
const std::vector<Limb>& limbs();
engine::Image paintLimb(const Limb& limb, const Look& look);

void drawWeapon(const Pen& pen, const Look& look);  ///< weapons.cpp: the hand is at its centre

// blows.cpp: the trails of attacks
void drawCut(const Pen& pen, const Look& look);     ///< a crescent in front of the fighter
void drawRing(const Pen& pen, const Look& look);    ///< a ring around the fighter, seen slightly from above
void drawWheel(const Pen& pen, const Look& look);   ///< a vertical circle in front of the fighter
void drawThrust(const Pen& pen, const Look& look);  ///< a straight line forwards
void drawBurst(const Pen& pen, const Look& look);   ///< rising from the ground

// flying_sword.cpp: the artifact that heroes ride. It points to the right; the sheath fits over the blade.
extern const Limb kFlyingSword, kSheath;
extern const Limb kWing;  ///< wing.cpp: wings on the hero's back

/// hero_bullets.cpp: draws with the brush that the picture's caption names. Returns false if there is no such brush.
bool paintHeroBullet(Drawing& drawing, const PictureEntry& wanted);

}  // namespace art
