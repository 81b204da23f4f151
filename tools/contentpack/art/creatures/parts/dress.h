#pragma once
#include <string>

#include "tools/contentpack/art/creatures/creature.h"

namespace art {

/// The colours of a creature's materials. By default they are those of its head.
struct Dress {
  Coat skin, dark, pale;  ///< dark: limbs at the back; pale: belly and snout
  Coat cloth{0xc8643c, 0x6a2418}, trim{0xffd87a, 0xa8702a}, hair{0x5a5266, 0x1d1826};
  Color glow = kRage;   ///< colour of its attacks
  bool gentle = false;  ///< true: a pet; false: an enemy
};

/// Returns a pair of colours by name ("moss"), or from two values ("a8d45a,4f8a34"). Throws if there is none.
Coat coatCalled(const std::string& name);
inline Coat darker(Coat coat) { return {mix(coat.light, kShadow, .25f), mix(coat.dark, kShadow, .3f)}; }
/// Draws the eyes: angry for enemies, shining for pets.
void gaze(const Pen& pen, const Dress& dress, std::span<const Eye> eyes, Color white = 0xffffff,
          Color pupil = 0x2a1003);
inline Coat paler(Coat coat) { return {mix(coat.light, 0xffffff, .6f), mix(coat.dark, 0xffffff, .45f)}; }

}  // namespace art
