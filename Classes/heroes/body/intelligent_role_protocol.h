#pragma once
#include "Classes/world/objects/game_obj.h"

class QZDummyRoleObjDelegate;
class QZMagicWeapon;
class QZRoleObj;

/// Controls a hero instead of a player, with the same commands. Such heroes need no MP and don't move the camera.
class QZIntelligentRoleProtocol : public Object {
 public:
  // --- Events
  /// Called ten times a second, in fights and towns.
  virtual void decide(QZRoleObj& hero, float seconds) = 0;
  virtual void entered(QZRoleObj&) {}  ///< the hero has entered a map or a town
  virtual void left(QZRoleObj&) {}
  virtual void hurtDuring(QZRoleObj&, unsigned /*skill*/) {}
  virtual void leaveLoot(QZRoleObj&, Point /*place*/) {}  ///< the hero has been defeated at this position

  // --- Properties of the hero
  virtual bool isPlayer() const { return false; }  ///< true for a player's hero on another device, false for a copy
  /// Returns the cooldown of a skill in seconds. `usual` is that of a player's hero.
  virtual float waitingTime(unsigned /*skill*/, float usual) const { return usual; }
  virtual float bulletFactor(unsigned /*bullet*/) const { return 1; }  ///< damage factor of a bullet
  virtual void setTargetOfHatred(QZGameObj*) {}
  virtual QZGameObj* getTargetOfHatred() const { return nullptr; }

  // --- Settings
  virtual void enableBehaviorTree(bool /*enabled*/) {}
  QZ_PROPERTY(Weak<QZGameObj>, getTargetOfDefault, setTargetOfDefault);  ///< target after the current one is gone
  QZ_PROPERTY(int, getRivalRoleIDForAI, setRivalRoleIDForAI);  ///< hero whose skills the AI reacts to; 0: the player's
  // The pet and the magic weapon enter and leave the map with the hero.
  QZ_PROPERTY(Ref<QZGameObj>, getPet, setPet);
  virtual void setMagicWeapon(QZMagicWeapon* /*weapon*/) {}
  QZ_PROPERTY(Weak<QZDummyRoleObjDelegate>, getDummyRoleObjDelegate, setDummyRoleObjDelegate);
};
