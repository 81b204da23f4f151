#pragma once
#include "Classes/world/objects/game_obj.h"

class QZDummyRoleObjDelegate;
class QZMagicWeapon;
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
  virtual void leaveLoot(QZRoleObj&, Point /*place*/) {}  ///< he has fallen there

  // --- What it is asked
  virtual bool isPlayer() const { return false; }  ///< on another device: he fights like one, not like a copy
  /// Seconds until he casts that one again; `usual`: a player's hero.
  virtual float waitingTime(unsigned /*skill*/, float usual) const { return usual; }
  virtual float bulletFactor(unsigned /*bullet*/) const { return 1; }  ///< he hits so many times as hard
  virtual void setTargetOfHatred(QZGameObj*) {}
  virtual QZGameObj* getTargetOfHatred() const { return nullptr; }

  // --- What it is told by who makes him
  virtual void enableBehaviorTree(bool /*enabled*/) {}
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< when the one whom he fights is gone
  QZ_PROPERTY(int, getRivalRoleIDForAI, setRivalRoleIDForAI);            ///< whose skills he knows; 0 = the player's
  // They come and go with him.
  QZ_PROPERTY(Ref<QZGameObj>, getPet, setPet);
  virtual void setMagicWeapon(QZMagicWeapon* /*weapon*/) {}
  QZ_PROPERTY(Weak<QZDummyRoleObjDelegate>, getDummyRoleObjDelegate, setDummyRoleObjDelegate);
};
