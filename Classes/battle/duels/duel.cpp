#include "Classes/battle/duels/duel.h"

#include <algorithm>
#include <cmath>

Duel::Duel(QZRoleObj& left, QZRoleObj& right, int gap, Rules rules)
    : sides_{enter(left, right), enter(right, left)}, rules_(rules), left_(rules.seconds) {
  constexpr int kFarAhead = 5000;
  if (rules.balanced && std::abs(gap) > kFarAhead)
    strengthen(gap > 0 ? left : right, std::abs(static_cast<float>(gap)));
}

/// Prepares a hero for the duel. Sets the duel flag only now, since entering a map resets it.
Duel::Side Duel::enter(QZRoleObj& hero, const QZRoleObj& against) {
  constexpr float kMoreHP = 9;  // multiple of the HP that is added, to make duels last longer
  RolePropPlus& extra = hero.getRoleInfoDesc()->getExtraPropPlus();
  Side side{&hero, extra};
  extra.hpBase += kMoreHP * hero.getSumHPBase();
  hero.setHP(hero.getSumHPBase());
  hero.setIsOnPK(true);
  hero.heroChanged(HeroBody::NewRide);  // the hero dismounts
  if (QZIntelligentRoleProtocol* mind = hero.getMind()) {
    mind->setRivalRoleIDForAI(static_cast<int>(against.looksLike()));
    mind->enableBehaviorTree(true);
    mind->setTargetOfHatred(const_cast<QZRoleObj*>(&against));
  }
  return side;
}

void Duel::strengthen(QZRoleObj& hero, float gap) {
  constexpr float kHP = .5f, kStrength = .1f, kDefence = .1f, kMagicDefence = .05f;
  RolePropPlus& extra = hero.getRoleInfoDesc()->getExtraPropPlus();
  extra.hpBase += kHP * gap;
  extra.str += kStrength * gap;
  extra.def += kDefence * gap;
  extra.magDef += kMagicDefence;
  hero.setHP(hero.getSumHPBase());
}

Duel::~Duel() {
  for (const auto& [hero, extra] : sides_) {
    hero->getRoleInfoDesc()->getExtraPropPlus() = extra;
    hero->refreshProperties();
    hero->setIsOnPK(false);
  }
}

Duel::Result Duel::advance(float seconds) {
  if (result_ != OPEN) return result_;
  left_ = std::max(0.f, left_ - seconds);
  if (isOver()) result_ = reckon();
  return result_;
}

void Duel::decide(Result result) {
  if (result_ == OPEN) result_ = result;
}

/// If draws aren't possible, the left hero has lost when both fall in the same frame.
Duel::Result Duel::reckon() const {
  const auto& [left, right] = sides_;
  if (left.hasFallen() && right.hasFallen()) return rules_.tie == DRAW ? DRAW : LOST;
  if (left.hasFallen() || right.hasFallen()) return left.hasFallen() ? LOST : WON;
  return left.share() == right.share() ? rules_.tie : left.share() > right.share() ? WON : LOST;
}
