#pragma once
#include "Classes/ai_heroes/fighter.h"

/// Plays a player's hero in his place, as a copy would fight, but with a player's blows: for who has nobody to play
/// with online.
class AutoPlayer final : public Fighter {
 public:
  bool isPlayer() const override { return true; }
  float waitingTime(unsigned, float usual) const override { return usual; }
  float bulletFactor(unsigned) const override { return 1; }
};
