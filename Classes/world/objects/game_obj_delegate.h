#pragma once
#include "Classes/world/objects/collision.h"
#include "Classes/world/objects/impulse.h"

class QZGameObj;

/// The interface through which a fighter reports to the running fight, and asks it for permission.
class QZGameObjDelegate : public QZCollision::CollisionDelegate {
 public:
  virtual void objReachDestinationInHorizon(QZGameObj*) {}
  virtual void objReachDestinationInVertical(QZGameObj*) {}
  virtual void objReachDestination(QZGameObj*) {}
  virtual void objKilledByAttacker(QZGameObj*, QZGameObj* /*attacker, may be null*/) {}
  virtual void objIsDying(QZGameObj*) {}
  /// Called when the fighter's state becomes DEAD, or when an ally is dismissed. Afterwards the fighter falls asleep.
  virtual void objIsDead(QZGameObj*) {}
  virtual void objIsWatingToRevive(QZGameObj*) {}
  virtual void updateComboCounts(QZGameObj*, int /*count*/) {}
  virtual void objHPChanged(QZGameObj*) {}
  virtual bool canObjHPChange(QZGameObj*, float /*amount*/, bool /*critical*/) { return true; }
  virtual void objMPChanged(QZGameObj*) {}
  virtual void objEXPChanged(QZGameObj*) {}
  virtual void objLevelChanged(QZGameObj*) {}
  virtual void objHyperEnergyChanged(QZGameObj*) {}
  virtual void objFinishedCastingSkill(QZGameObj*, unsigned /*skill*/) {}
  virtual void objSkillCDPercentageChanged(QZGameObj*, unsigned /*skill*/, float /*left, 1 to 0*/) {}
  virtual void objExpMultipleTimeAdded(QZGameObj*) {}
  virtual void objExpMultipleTimeCleared(QZGameObj*) {}
  virtual void objSpecialEffectDurationAdded(QZGameObj*) {}
  virtual void objSpecialEffectDurationCleared(QZGameObj*) {}
  /// Returns false if the fighter mustn't be moved.
  virtual bool objWillApplyImpulse(QZGameObj*, const QZImpulse&, Point /*origin*/, bool /*mirror*/, bool /*force*/) {
    return true;
  }
  virtual void objAppliedImpulse(QZGameObj*) {}
  virtual bool objWillGetHurt(QZGameObj*) { return true; }
};

/// A listener that can change the damage of other fighters' hits before it takes effect, such as a shield.
class QZGameObjEventDelegate : public QZGameObjDelegate {
 public:
  virtual void objWillBeTokenDamage(QZGameObj*, QZGameObj* /*attacker*/, float& /*damage*/) {}
};
