#pragma once
#include <json/forwards.h>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

class HeroStats;
class QZSkillManager;

/// Who keeps the heroes that a player hires derives from this and enters itself with a Provider; until then there are
/// none.
class Hiring : public virtual Watchable {
 public:
  /// One of them fights in place of the player's own.
  virtual bool getIsUsingHireRole() const { return false; }
  virtual HeroStats* getHiredHero() const { return nullptr; }          ///< that one
  virtual int getBattleRoleId() const { return 0; }                    ///< which of the five he is
  virtual QZSkillManager* getSkillManager() const { return nullptr; }  ///< his skills

  // --- Levels
  /// One waits who may go in there.
  virtual bool isHireRoleAvailableForLevel(int /*subLevelId*/) const { return false; }
  /// He goes in, as the server describes him. False when that can't be read.
  virtual bool handleRoleDataFromJsonVale(const Json::Value&) { return false; }
  /// The fight is over: he leaves, and the player hears so. False when there was none.
  virtual bool emptyHireInfoAfterHireRoleUsedIfNecessary() { return false; }
};
inline Hiring& hiring() { return Provider<Hiring>::getOrNobody(); }

/// Whom potions heal: who fights, which may be the hired one. All else that an item does is the player's own.
HeroStats& whoFights();
