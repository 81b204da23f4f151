#pragma once
#include "Classes/lib/game.h"

class QZGameObj;
class QZRoleObj;

/// A mind: it moves a hero in place of a player, by what any player could do with him. Who has one pays no MP and
/// leaves the camera alone.
class QZIntelligentRoleProtocol : public Object {
 public:
  // --- What it hears
  /// Ten times a second, in a fight or a town.
  virtual void decide(QZRoleObj& hero, float seconds) = 0;
  virtual void entered(QZRoleObj&) {}  ///< a map or a town
  virtual void left(QZRoleObj&) {}
  virtual void hurtDuring(QZRoleObj&, unsigned /*skill*/) {}

  // --- What it is asked
  /// Seconds until he casts that one again; `usual`: a player's hero.
  virtual float waitingTime(unsigned /*skill*/, float usual) const { return usual; }
  virtual float bulletFactor(unsigned /*bullet*/) const { return 1; }  ///< he hits so many times as hard
  virtual void setTargetOfHatred(QZGameObj*) {}
  virtual QZGameObj* getTargetOfHatred() const { return nullptr; }
  virtual QZGameObj* getPet() const { return nullptr; }
};
