#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// What items ask of the hero who has them: Hero is one. As long as there is none, these answers count.
class HeroStats : public virtual Watchable {
 public:
  virtual int getLevel() const { return 1; }
  /// What is worn has changed: reads it from the bag.
  virtual void refreshWornAttributes() {}

  virtual bool isExpFull() const { return false; }
  virtual void increaseEXP(int /*exp*/) {}
  virtual void increaseHP(float /*hp*/) {}
  virtual void increaseMP(float /*mp*/) {}
  /// How much spirit he has poured into his karma.
  virtual int getSpiritPourGrade() const { return 0; }
  virtual void setSpiritPourGrade(int /*level*/) {}

  // --- For a while: so many times the experience, and an essence
  virtual int getExpMultiple() const { return 1; }
  virtual void setExpMultiple(int /*times*/) {}
  virtual void setExpMultipleTime(float /*seconds*/) {}
  virtual int getSpecialEffectItemID() const { return 0; }
  virtual void setSpecialEffectItemID(int /*id*/) {}
  virtual void setSpecialEffectDuration(float /*seconds*/) {}
};

inline HeroStats& playerHero() { return Provider<HeroStats>::getOrNobody(); }

/// A role whose fighting power and popularity the server knows.
class RankedRole : public Object {
 public:
  virtual int getRid() const = 0;
  virtual void setPower(int power) = 0;
  virtual void setPopularity(int popularity) = 0;
};
