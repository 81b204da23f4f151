#pragma once
#include <set>

#include "Classes/levels/errand.h"
#include "Classes/levels/level_spots.h"
#include "Classes/lib/property.h"

class QZLevelSectionData;
struct QZEnemyGangInfo;
using QZEmitterInfo = std::vector<QZEnemyGangInfo>;

/// The place in a level where its enemies are being created: which gang, and who has been so far.
struct SectionCreatingInfo {
  GangPlace place;
  const QZLevelSectionData* section = nullptr;
  const QZEmitterInfo* emitter = nullptr;
  const QZEnemyGangInfo* gang = nullptr;
  std::set<int> unique;  ///< enemies that there may be only one of in a section
};

/// The enemies of the level being played: who comes, where each was born, and what becomes of them. Its spot info hears
/// of that, if it has one.
class LevelEnemies : public LevelSpots {
 public:
  // --- A section tells where it is in creating its gangs …
  void startToCreateSection(int index, const QZLevelSectionData* section);
  void startToCreateEmitter(int index, const QZEmitterInfo* emitter);
  void startToCreateGang(int index, const QZEnemyGangInfo* gang);
  void finishCreatingGang(int uniqueEnemyId = -1);
  void finishCreatingSection() { creating_ = {}; }
  bool isCurCreatingUniqueEnemyAllowed(int id) const { return id > 0 && !creating_.unique.contains(id); }

  // … and hears how many are still to come, from which on.
  int getCurCreatingSectionEmitterCount() const;
  int getCurCreatingSectionLastEmittingEmitterIndex() const;
  int getCurCreatingEmitterGangCount() const;
  int getCurCreatingLastEmittingGangIndex() const;
  /// Its enemies' id. Some gangs have a list, from which it is drawn.
  static int whoComesWith(const QZEnemyGangInfo& gang);
  /// Those of the current gang.
  GangEnemies processGangInfo(int levelId, const QZEnemyGangInfo& gang) const;
  /// Another player whom the server sends into this level, as it describes him; null = nobody.
  QZ_PROPERTY(Json::Value, getBossRole, setBossRole);
  /// An empty one where he fights for himself.
  Errand getErrand(int levelId) const { return errand_.level == levelId ? errand_ : Errand(); }
  void setErrand(const Errand& errand) { errand_ = errand; }

  // --- Where they were born
  void recordBornedGameObjectInfoForCurGang(Object* enemy) { recordBornedGameObjectInfo(enemy, creating_.place); }
  void recordBornedGameObjectInfo(Object* enemy, GangPlace place);
  /// Null when nobody knows.
  const GangPlace* getBoardGameObjectInfo(const Object* enemy) const;

  // --- In the fight
  void startingFightInSection(int index);
  void gameObjIsKilled(const QZGameObj* enemy);
  void gameObjIsDead(const QZGameObj* enemy);
  void bossHPChanged(const QZGameObj* boss);
  void fightingRoleHPChanged(const QZGameObj* hero);
  void fightingRoleMPChanged(const QZGameObj* hero);
  /// He has fallen. How many more he has then; nothing: he has to pay.
  std::optional<int> takeFreeRevival();
  void updateSpotInfoWhenGameWin();
  void updateSpotInfoWithTriggerPos(Point position);
  /// A treasure was taken, a barrier is open.
  void thingIsGone(int thing);
  bool isThingGone(int thing) const;

  /// Of the level being played. Null when it begins anew each time.
  QZLevelSpotInfo* currentSpot() const;

  // --- What the level's data says
  static bool isFinalSection(const QZLevelSectionData* section);
  static float getLevelHPIncreaseCoeff(int id);

  /// The fight is over.
  void clearCurrentLevelInfo();

 private:
  using Change = bool (QZLevelSpotInfo::*)(const QZGameObj*, GangPlace);
  void tellSpot(const QZGameObj* enemy, Change change, bool last);
  void spotChanged(bool changed);

  SectionCreatingInfo creating_;
  Errand errand_;
  struct Birth {
    Weak<Object> enemy;  // another may come to live at the same address
    GangPlace place;
  };
  std::map<const Object*, Birth> births_;
};
