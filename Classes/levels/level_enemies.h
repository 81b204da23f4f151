#pragma once
#include <set>

#include "Classes/levels/errand.h"
#include "Classes/levels/level_spots.h"
#include "Classes/lib/property.h"

class QZLevelSectionData;
struct QZEnemyGangInfo;
using QZEmitterInfo = std::vector<QZEnemyGangInfo>;

/// The progress of creating a level's enemies: the current gang, and the unique enemies created so far.
struct SectionCreatingInfo {
  GangPlace place;
  const QZLevelSectionData* section = nullptr;
  const QZEmitterInfo* emitter = nullptr;
  const QZEnemyGangInfo* gang = nullptr;
  std::set<int> unique;  ///< enemies that may appear only once in a section
};

/// The enemies of the current level: their kinds, where each was created, and what happens to them. Changes are passed
/// to the level's spot info, if it has one.
class LevelEnemies : public LevelSpots {
 public:
  // --- Creating a section: it reports which gang it is creating
  void startToCreateSection(int index, const QZLevelSectionData* section);
  void startToCreateEmitter(int index, const QZEmitterInfo* emitter);
  void startToCreateGang(int index, const QZEnemyGangInfo* gang);
  void finishCreatingGang(int uniqueEnemyId = -1);
  void finishCreatingSection() { creating_ = {}; }
  bool isCurCreatingUniqueEnemyAllowed(int id) const { return id > 0 && !creating_.unique.contains(id); }

  // The first wave or gang that is left, and how many are left
  int getCurCreatingSectionEmitterCount() const;
  int getCurCreatingSectionLastEmittingEmitterIndex() const;
  int getCurCreatingEmitterGangCount() const;
  int getCurCreatingLastEmittingGangIndex() const;
  /// Returns the id of a gang's enemies. Some gangs have a list, from which it is picked at random.
  static int whoComesWith(const QZEnemyGangInfo& gang);
  /// Returns the enemies of the current gang.
  GangEnemies processGangInfo(int levelId, const QZEnemyGangInfo& gang) const;
  /// The server's description of another player's hero that appears as a boss; null: none.
  QZ_PROPERTY(Json::Value, getBossRole, setBossRole);
  /// Returns the errand for this level; empty if there is none.
  Errand getErrand(int levelId) const { return errand_.level == levelId ? errand_ : Errand(); }
  void setErrand(const Errand& errand) { errand_ = errand; }

  // --- Origin of each enemy
  void recordBornedGameObjectInfoForCurGang(Object* enemy) { recordBornedGameObjectInfo(enemy, creating_.place); }
  void recordBornedGameObjectInfo(Object* enemy, GangPlace place);
  /// Returns the origin of an enemy; null: unknown.
  const GangPlace* getBoardGameObjectInfo(const Object* enemy) const;

  // --- During the fight
  void startingFightInSection(int index);
  void gameObjIsKilled(const QZGameObj* enemy);
  void gameObjIsDead(const QZGameObj* enemy);
  void bossHPChanged(const QZGameObj* boss);
  void fightingRoleHPChanged(const QZGameObj* hero);
  void fightingRoleMPChanged(const QZGameObj* hero);
  /// Uses a free revival. Returns how many are left, or nullopt if there was none.
  std::optional<int> takeFreeRevival();
  void updateSpotInfoWhenGameWin();
  void updateSpotInfoWithTriggerPos(Point position);
  /// Call this when a treasure was taken or a barrier was opened.
  void thingIsGone(int thing);
  bool isThingGone(int thing) const;

  /// The checkpoint of the current level; null if it has none.
  QZLevelSpotInfo* currentSpot() const;

  // --- Table data
  static bool isFinalSection(const QZLevelSectionData* section);
  static float getLevelHPIncreaseCoeff(int id);

  /// Forgets the previous level's enemies. Call this before a level creates its own.
  void clearCurrentLevelInfo();

 private:
  using Change = bool (QZLevelSpotInfo::*)(const QZGameObj*, GangPlace);
  void tellSpot(const QZGameObj* enemy, Change change, bool last);
  void spotChanged(bool changed);

  SectionCreatingInfo creating_;
  Errand errand_;
  struct Birth {
    Weak<Object> enemy;  // weak, since a new object may get the same address
    GangPlace place;
  };
  std::map<const Object*, Birth> births_;
};
