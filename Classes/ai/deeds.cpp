// Action nodes. Most of them call a method of `Thinker`.
#include "Classes/ai/thinker.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/objects/game_obj.h"

namespace BehaviorTree {
namespace {

bool isFree(const Thinker& owner) {
  return owner.body().isMovingNaturally() || owner.isFloatingNaturally() || owner.body().getState() == QZGameObj::IDLE;
}

/// Turns towards the rival or away. If the fighter can't turn now, succeeds if it already faces that way.
Branch turn(bool away) {
  return check([=](Thinker& owner) {
    const QZGameObj* rival = owner.fighter(RIVAL);
    if (!rival) return false;
    QZGameObj& body = owner.body();
    // With the body at x 100 and the rival at 300, the way is 200, or -200 when turning away. The
    // sign picks the orientation below.
    const float way = (rival->getPosition().x - body.getPosition().x) * (away ? -1 : 1);
    if (body.forward(way) >= 0) return true;
    // Turning in the middle of another action is avoided; the branch fails instead, so a tree can
    // try again later.
    if (!isFree(owner)) return false;
    body.setOrientation(way > 0 ? 1 : 0);
    return true;
  });
}

}  // namespace

Branch attack() {
  return check([](Thinker& owner) { return owner.normalAttackNaturally(); });
}
Branch castSkill(int skill) {
  return check([=](Thinker& owner) { return owner.castSkillNaturally(skill); });
}
Branch enterHyper() {
  // The comma discards the result, so the branch fails even after success, and a parent sees no
  // finished action here. useMagicWeapon does the same.
  return check([](Thinker& owner) { return owner.enterHyperNaturally(), false; });
}
Branch useMagicWeapon() {
  return check([](Thinker& owner) { return owner.useMagicWeaponNaturally(), false; });
}
Branch jumpTo(int orientation) {
  return check([=](Thinker& owner) { return owner.jumpNaturally(orientation); });
}
Branch face() { return turn(false); }
Branch turnBack() { return turn(true); }

Branch jump(bool straight) {
  return check([=](Thinker& owner) {
    const QZGameObj& body = owner.body();
    const bool goesOn = body.isMovingNaturally() || owner.isFloatingNaturally();
    const bool forward = body.forward(body.getVelocity().x) > 0;
    // Jumps ahead if the fighter already moves the way it faces. Otherwise, or if `straight` is
    // set, it jumps upwards.
    return owner.jumpNaturally(!straight && goesOn && forward ? body.getOrientation() : kUp);
  });
}

Branch dodge(unsigned skill, bool jumpsOverWhatStands) {
  return check([=](Thinker& owner) {
    if (owner.dodgeNaturally(skill)) return true;
    // The bullet comes from an earlier `alert`. Without one, or with a moving bullet, a failed
    // dodge stays a failure.
    const QZBulletObj* threat = owner.getThreatBullet();
    if (!jumpsOverWhatStands || !threat || threat->getVelocity() != Point{}) return false;
    owner.jumpNaturally(owner.body().getOrientation());
    // Succeeds whatever the jump returned.
    return true;
  });
}

Branch seek(float radius) {
  return check([=](Thinker& owner) {
    QZGameObj* rival = owner.seekNaturally(radius);
    // Also set when nobody is found, which clears the previous target.
    owner.body().setTargetOfHatred(rival);
    return rival != nullptr;
  });
}

Branch teleportTo(Who who) {
  return check([=](Thinker& owner) {
    // Looked up at each run, since the object may be absent by then.
    const QZMovableObj* there = owner.queryAssociatedMovableObj(who);
    if (!there) return false;
    owner.body().setPosition(there->getPosition());
    owner.body().setGravityEffectEnabled(true);
    return true;
  });
}

}  // namespace BehaviorTree
