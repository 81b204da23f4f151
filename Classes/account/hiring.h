#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

class Bearer;
class QZSkillManager;

/// Who keeps the heroes that a player hires derives from this and enters itself with a Provider; until then there are
/// none.
class Hiring : public virtual Watchable {
 public:
  /// One of them fights in place of the player's own.
  virtual bool getIsUsingHireRole() const { return false; }
  virtual Bearer* getHiredHero() const { return nullptr; }             ///< that one
  virtual int getBattleRoleId() const { return 0; }                    ///< which of the five he is
  virtual QZSkillManager* getSkillManager() const { return nullptr; }  ///< his skills
};
inline Hiring& hiring() { return Provider<Hiring>::getOrNobody(); }
