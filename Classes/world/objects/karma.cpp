/*
 * Adjusts the damage of a hit by comparing the karma types of attacker and defender.
 */
#include "Classes/world/objects/karma.h"

#include "Classes/items/craft/karma_manager.h"

float getExtraDamageFromKarma(const Karma& attacker, const Karma& defender, float damage) {
  using K = QZKarmaManager;
  constexpr float kWithout = .15f;
  const int own = attacker.getTaoismType(), other = defender.getTaoismType();
  if (own == other) return damage;
  // An attacker without a type turns 100 into 85 against a typed defender; the reverse gives 115.
  if (own == K::NONE) return damage * (1 - kWithout);
  if (other == K::NONE) return damage * (1 + kWithout);
  // The bonus comes from the attacker, the reduction from the defender, and a hit gets at most one
  // of them.
  const float harder = damage * (1 + attacker.getTaoismExtraPlus()),
              softer = damage * (1 - defender.getTaoismExtraMinus());
  if (own == K::GODS) return other == K::ETHEREAL ? softer : harder;
  if (own == K::ETHEREAL) return other == K::GODS ? harder : damage;
  if (other == K::GODS) return softer;
  if (other == K::ETHEREAL) return damage;
  return other == K::weakerThan(own) ? harder : own == K::harmlessTo(other) ? softer : damage;
}
