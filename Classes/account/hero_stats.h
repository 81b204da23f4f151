#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

/// Interface to a hero, for modules that can't use the class `Hero`. Without a hero, these default values apply.
class HeroStats : public virtual Watchable {
 public:
  virtual int getLevel() const { return 1; }
  /// Reads the attributes of the worn gear. Called after the gear has changed.
  virtual void refreshWornAttributes() {}

  virtual bool isExpFull() const { return false; }
  virtual void increaseEXP(int /*exp*/) {}
  virtual void increaseHP(float /*hp*/) {}
  virtual void increaseMP(float /*mp*/) {}
  /// Returns the grade of the hero's spirit pour, which raises the values of karma gear.
  virtual int getSpiritPourGrade() const { return 0; }
  virtual void setSpiritPourGrade(int /*level*/) {}

  // --- Temporary effects: a multiple of the experience, and an essence
  virtual int getExpMultiple() const { return 1; }
  virtual void setExpMultiple(int /*times*/) {}
  virtual void setExpMultipleTime(float /*seconds*/) {}
  virtual int getSpecialEffectItemID() const { return 0; }
  virtual void setSpecialEffectItemID(int /*id*/) {}
  virtual void setSpecialEffectDuration(float /*seconds*/) {}
};

inline HeroStats& playerHero() { return Provider<HeroStats>::getOrNobody(); }

/// A role whose fighting power and popularity can be requested from the server.
class RankedRole : public Object {
 public:
  virtual int getRid() const = 0;
  virtual void setPower(int power) = 0;
  virtual void setPopularity(int popularity) = 0;
};
