#pragma once
#include "Classes/ai_heroes/fighter.h"

/// Plays a player's hero automatically, as the opponent in a test of online duels (`./play --rival`). It decides like a
/// copy, but has the cooldowns and the damage of a player's hero.
class AutoPlayer final : public Fighter {
 public:
  bool isPlayer() const override { return true; }
  float waitingTime(unsigned, float usual) const override { return usual; }
  float bulletFactor(unsigned) const override { return 1; }
};
