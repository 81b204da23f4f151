// Condition nodes. A condition about a fighter that doesn't exist fails.
#include <cfloat>
#include <cmath>

#include "Classes/ai/thinker.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/world/objects/game_obj.h"

namespace BehaviorTree {
namespace {

// A policy that isn't listed makes the condition false. EQUAL has no tolerance, so even a tiny
// difference between the numbers counts.
bool compare(float measured, int policy, float reference) {
  switch (policy) {
    case GREATER:
      return measured > reference;
    case AT_LEAST:
      return measured >= reference;
    case EQUAL:
      return measured == reference;
    case LESS:
      return measured < reference;
    case AT_MOST:
      return measured <= reference;
    default:
      return false;
  }
}

/// Functions for reading HP or MP.
struct Points {
  // Pointers to the getters let the same conditions serve HP and MP.
  float (QZGameObj::*now)() const;
  float (QZGameObj::*full)() const;

  float of(const QZGameObj& fighter, bool isShare) const {
    const float left = (fighter.*now)();
    // A share is a fraction: 30 of 120 gives 0.25. The lower bound keeps a maximum of 0 from
    // causing a division by zero.
    return isShare ? left / std::max((fighter.*full)(), FLT_EPSILON) : left;
  }
};
constexpr Points kHP{&QZGameObj::getHP, &QZGameObj::getSumHPBase}, kMP{&QZGameObj::getMP, &QZGameObj::getSumMPBase};

// A negative threshold fails with each policy, even GREATER. The values are captured by copy
// because the condition runs long after this call has returned; the fighter is looked up in each
// run, as a target can change.
Branch checkPoints(Points points, Who who, CHECK_POLICY policy, float threshold, bool isShare) {
  return check([=](Thinker& owner) {
    const QZGameObj* one = owner.fighter(who);
    return one && threshold >= 0 && compare(points.of(*one, isShare), policy, threshold);
  });
}

// The fighter's own points are on the left, so LESS holds if it has fewer than its rival. As
// shares, 50 of 100 against 80 of 400 compares 0.5 with 0.2, so the order can differ from that of
// the plain points.
Branch comparePoints(Points points, CHECK_POLICY policy, bool isShare) {
  return check([=](Thinker& owner) {
    const QZGameObj* rival = owner.fighter(RIVAL);
    return rival && compare(points.of(owner.body(), isShare), policy, points.of(*rival, isShare));
  });
}

/// Returns a condition about a fighter, which fails if it doesn't exist.
template <class Holds>
Branch checkFighter(Who who, Holds holds) {
  // Looks the fighter up with `fighter`, which knows no bullets: a condition built on this fails
  // for THREAT.
  return check([=](Thinker& owner) {
    const QZGameObj* one = owner.fighter(who);
    return one && holds(*one);
  });
}

/// Returns the distance, squared for DIRECTION STRAIGHT.
float measure(Point way, DIRECTION direction) {
  // Callers must square their limit for STRAIGHT; this saves the root. HIGHER and LOWER keep the
  // sign: a y of -30 gives -30 for HIGHER and 30 for LOWER.
  switch (direction) {
    case STRAIGHT:
      return way.dot(way);
    case ACROSS:
      return std::abs(way.x);
    case UP_OR_DOWN:
      return std::abs(way.y);
    case HIGHER:
      return way.y;
    case LOWER:
      return -way.y;
    default:
      return 0;
  }
}

}  // namespace

Branch hp(Who who, CHECK_POLICY policy, float threshold, bool isShare) {
  return checkPoints(kHP, who, policy, threshold, isShare);
}
Branch mp(Who who, CHECK_POLICY policy, float threshold, bool isShare) {
  return checkPoints(kMP, who, policy, threshold, isShare);
}
Branch hpAgainstRival(CHECK_POLICY policy, bool isShare) { return comparePoints(kHP, policy, isShare); }
Branch mpAgainstRival(CHECK_POLICY policy, bool isShare) { return comparePoints(kMP, policy, isShare); }

Branch distance(CHECK_POLICY policy, float way, DIRECTION direction, Who from, Who to) {
  // Must match the unit of `measure`: for STRAIGHT, 90 becomes 8100.
  const float reference = direction == STRAIGHT ? way * way : direction <= LOWER ? way : 0;
  return check([=](Thinker& owner) {
    const QZMovableObj *a = owner.queryAssociatedMovableObj(from), *b = owner.queryAssociatedMovableObj(to);
    // The way leads from a to b, so HIGHER measures how far b is above a. A negative limit always
    // fails; it is tested unsquared, since squaring would hide the sign.
    return a && b && way >= 0 && compare(measure(b->getPosition() - a->getPosition(), direction), policy, reference);
  });
}

Branch between(float nearest, float farthest, DIRECTION direction, bool areSquares) {
  // Limits for ACROSS are used as written, all others are squared.
  const auto bound = [&](float way) { return areSquares || direction == ACROSS ? way : way * way; };
  // With 30 and 90 for STRAIGHT, the limits are 900 and 8100, and a rival at an offset of 50, 40
  // is inside with 4100. If the farthest limit is below the nearest, the range shrinks to the
  // single value `start`.
  const float start = bound(nearest), end = std::max(start, bound(farthest));
  return check([=](Thinker& owner) {
    const QZGameObj* rival = owner.fighter(RIVAL);
    if (!rival || nearest < 0) return false;
    const Point way = rival->getPosition() - owner.body().getPosition();
    // UP_OR_DOWN is squared here because its limits are, whereas `measure` would return the plain
    // height. A direction that counts as 0 only fits a range that starts at 0.
    const float measured = direction == UP_OR_DOWN ? way.y * way.y : direction <= ACROSS ? measure(way, direction) : 0;
    return start <= measured && measured <= end;
  });
}

Branch velocity(Who who, Point velocity, CHECK_POLICY policy, int component) {
  return check([=](Thinker& owner) {
    const QZMovableObj* one = owner.queryAssociatedMovableObj(who);
    if (!one) return false;
    const bool x = compare(one->getVelocity().x, policy, velocity.x),
               y = compare(one->getVelocity().y, policy, velocity.y);
    // Component 1 tests x alone, 2 tests y alone, and other numbers need both. The values are
    // signed, so a velocity of -5 isn't GREATER than 3.
    return component == 1 ? x : component == 2 ? y : x && y;
  });
}

Branch exists(Who who) {
  // This also finds the threatening bullet, until it has vanished.
  return check([=](Thinker& owner) { return owner.queryAssociatedMovableObj(who) != nullptr; });
}

Branch inState(Who who, int state) {
  return checkFighter(who, [=](const QZGameObj& one) { return one.getState() == state; });
}

Branch casts(unsigned skill, int phase, Who who) {
  return checkFighter(who, [=](const QZGameObj& one) {
    // A negative phase accepts each phase of the skill.
    return one.getCurrSkillID() == skill && (phase < 0 || one.getCurrSkillPhase() == phase);
  });
}

Branch lasts(unsigned skill, int phase, Who who) {
  return checkFighter(who, [=](const QZGameObj& one) { return one.isSkillStillTakingEffect(skill, phase); });
}

Branch isAble(unsigned skill) {
  return check([=](Thinker& owner) { return owner.hasAbilityToCastSkill(skill); });
}

Branch isReady(const QZRoleSkillDescData* description, bool ignoreCooldown, int phase) {
  if (!description) return fail();
  // The last digit of the description's id is dropped to get the skill: 10231 belongs to skill
  // 1023. What the condition needs is copied out now, so it doesn't hold on to the description.
  return check([=, skill = description->id / 10, onGround = description->need_to_fire_on_terra](Thinker& owner) {
    const QZGameObj& body = owner.body();
    if (onGround && !body.isOnTerraReally()) return false;
    const bool goesOn = body.isCastingSkillNaturally();
    // During a cast, a given phase must be the one that a further press would start, and of the
    // same skill.
    if (phase >= 0 && goesOn && (body.getCurrSkillID() != skill || owner.getNextManualSkillPhase() != phase))
      return false;
    // Phases from 1 on only exist within a cast, so they fail while none is running. Phase 0 can
    // also begin a cast, and a negative phase leaves this open.
    return (phase <= 0 || goesOn) && (ignoreCooldown || !body.isSkillOnCD(skill));
  });
}

Branch facing() {
  return check([](Thinker& owner) {
    const QZGameObj* rival = owner.fighter(RIVAL);
    // The argument is the way from the fighter to its rival. Exactly 0 doesn't count as facing.
    return rival && owner.body().forward(rival->getPosition().x - owner.body().getPosition().x) > 0;
  });
}

Branch behind() {
  return check([](Thinker& owner) {
    const QZGameObj* rival = owner.fighter(RIVAL);
    // Judged from the rival's side, with the way reversed: where the fighter itself looks doesn't
    // matter.
    return rival && rival->forward(owner.body().getPosition().x - rival->getPosition().x) < 0;
  });
}

Branch inAir() {
  return check([](Thinker& owner) { return !owner.body().getIsOnTerra(); });
}

}  // namespace BehaviorTree
