#pragma once
#include "Classes/world/objects/collision.h"
#include "Classes/world/objects/impulse.h"

class QZGameObj;

/// The running fight as a fighter knows it: whom he tells, and asks.
class QZGameObjDelegate : public QZCollision::CollisionDelegate {
 public:
  virtual void objReachDestinationInHorizon(QZGameObj*) {}
  virtual void objReachDestinationInVertical(QZGameObj*) {}
  virtual void objReachDestination(QZGameObj*) {}
  virtual void objKilledByAttacker(QZGameObj*, QZGameObj* /*attacker, perhaps none*/) {}
  virtual void objIsDying(QZGameObj*) {}
  /// It cleans itself up right afterwards.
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
  /// False: it stays where it is.
  virtual bool objWillApplyImpulse(QZGameObj*, const QZImpulse&, Point /*origin*/, bool /*mirror*/, bool /*force*/) {
    return true;
  }
  virtual void objAppliedImpulse(QZGameObj*) {}
  virtual bool objWillGetHurt(QZGameObj*) { return true; }
};

/// A filter that each blow passes on its way: a shield, a reflection.
class QZGameObjEventDelegate : public QZGameObjDelegate {
 public:
  virtual void objWillBeTokenDamage(QZGameObj*, QZGameObj* /*attacker*/, float& /*damage*/) {}
};
