#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Those with orbs around them.

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

constexpr unsigned kOrb = 390001, kMiddle = 390011;
constexpr Fire orb(float x, float y, float scale) {
  return {.bullet = kOrb, .from = {.plus = {x, y - 34}}, .scale = scale, .harmless = true};
}

/// Stands in the midst of its orbs, and throws one after the other.
Kind enemy404{404,
              {.coreRect = {-15, 4, 30, 48},
               .sprOffset = {0, 34},
               .poses = {{404000}},
               .skills = {{.id = 404000, .steps = thrown({.power = {LEVEL, 10}, .scale = 1.2f, .aimed = true})}},
               .companions = {orb(0, 100, 2),
                              orb(0, 40, 1.1f),
                              orb(-90, 60, .8f),
                              orb(-60, 70, 1),
                              orb(-30, 80, 1.5f),
                              orb(60, 60, 1),
                              orb(90, 60, 1),
                              orb(30, 80, 1.3f),
                              {.bullet = kMiddle, .from = {.plus = {-2, -50}}, .harmless = true}},
               .armoured = true,
               .rooted = true,
               .brings = {kOrb, kMiddle}}};

}  // namespace
