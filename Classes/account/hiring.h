#pragma once
#include <json/forwards.h>

#include "Classes/lib/game.h"
#include "Classes/lib/registry.h"

class HeroStats;
class QZSkillManager;

/// Interface of the manager of hired heroes, which registers it with a Provider. This default version has none.
class Hiring : public virtual Watchable {
 public:
  /// Returns whether a hired hero fights in place of the player's own.
  virtual bool getIsUsingHireRole() const { return false; }
  virtual HeroStats* getHiredHero() const { return nullptr; }  ///< null if none fights
  virtual int getBattleRoleId() const { return 0; }            ///< the hired hero's type, 1 to 5
  virtual QZSkillManager* getSkillManager() const { return nullptr; }

  // --- Levels
  /// Returns whether a hired hero is ready and may enter this level.
  virtual bool isHireRoleAvailableForLevel(int /*subLevelId*/) const { return false; }
  /// Creates the hired hero from the server's data. Returns false if the data is invalid.
  virtual bool handleRoleDataFromJsonVale(const Json::Value&) { return false; }
  /// Removes the hired hero after its fight, and tells the player. Returns false if there was none.
  virtual bool emptyHireInfoAfterHireRoleUsedIfNecessary() { return false; }
};
inline Hiring& hiring() { return Provider<Hiring>::getOrNobody(); }

/// Returns the hero that potions heal: the one that fights, which may be hired. All other items act on the player's own
/// hero.
HeroStats& whoFights();
