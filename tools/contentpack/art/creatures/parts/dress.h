#pragma once
#include <string>

#include "tools/contentpack/art/creatures/creature.h"

namespace art {

/// What a creature is made of, a coat for each material. What it doesn't say is as its head usually has it.
struct Dress {
  Coat skin, dark, pale;  ///< dark: limbs behind; pale: belly and snout
  Coat cloth{0xc8643c, 0x6a2418}, trim{0xffd87a, 0xa8702a}, hair{0x5a5266, 0x1d1826};
  Color glow = kRage;   ///< of its blows
  bool gentle = false;  ///< somebody's pet, not his foe
};

/// By name ("moss"), or as two colours ("a8d45a,4f8a34"). Throws when there is none.
Coat coatCalled(const std::string& name);
inline Coat darker(Coat coat) { return {mix(coat.light, kShadow, .25f), mix(coat.dark, kShadow, .3f)}; }
/// Its eyes: they stare at a foe, and shine at a friend.
void gaze(const Pen& pen, const Dress& dress, std::span<const Eye> eyes, Color white = 0xffffff,
          Color pupil = 0x2a1003);
inline Coat paler(Coat coat) { return {mix(coat.light, 0xffffff, .6f), mix(coat.dark, 0xffffff, .45f)}; }

}  // namespace art
