#pragma once
#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/tower/floor_drops.h"

// Levels behind the tower's doors. The player returns from them.
constexpr int kGuardsHall = 700098, kTreasury = 700099;

/// A run through the tower. Ten floors are a block, which is one map with three sections for each floor. The enemies of
/// each block are chosen at random. This also contains the checkpoints of the levels behind the tower's doors.
class QZLevelEndlessSpotInfo : public QZLevelNormalSpotInfo {
 public:
  static constexpr int kFloorsInBlock = 10, kSectionsInFloor = 3, kRevivals = 10, kHighest = 9999;
  static int floorIndexToFirstSection(int floor) { return (floor - 1) % kFloorsInBlock * kSectionsInFloor; }
  static int baseFloorIndexFromSub(int floor) { return (floor - 1) / kFloorsInBlock * kFloorsInBlock + 1; }
  /// Returns the floor of a section in the block that contains `floor`.
  static int sectionIndexToFloor(int floor, int section) {
    return baseFloorIndexFromSub(floor) + section / kSectionsInFloor;
  }

  void beginAt(int floor) override;
  bool initLevelSpotInfo() override { return updateSpotInfoWithFloorIdx(getCurFloorIndex(), true); }
  /// Moves the player to that floor. `fresh`: a new run or a jump. Otherwise enemies and doors are only chosen for a
  /// new block.
  bool updateSpotInfoWithFloorIdx(int floor, bool fresh);
  /// Returns the place before the floor's first section that has enemies, or in front of the door if none has any.
  Start getStart() const override;

  // --- Enemies and their drops
  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;
  /// Returns the enemy that waits beside the way on that floor: the phoenix until it is defeated, or the chaos enemy.
  /// Id 0: none.
  GangEnemies getWaitingEnemy(int floor) const;
  std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) override;
  Items getAllDrops() const;  ///< all items that enemies outside the bonus games may drop
  std::optional<Items> getHurtDrops(const QZGameObj* enemy) override;
  std::optional<unsigned> getSpirit(const QZGameObj* enemy) const override;
  Json::Value getReport() const override;
  std::string getRecord() const override { return "第" + std::to_string(getCurFloorIndex()) + "层"; }
  bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) override;
  bool handleBossHPChanged(const QZGameObj* boss, GangPlace born) override;
  float getFloorHunDunHpLeft() const;  ///< as a share; 0: it is defeated
  /// Call this when the player leaves the chaos enemy's floor: the enemy appears again in the next block with the same
  /// HP.
  void leaveHunDunBehind();

  QZ_PROPERTY(QZCookedNum<int>, getCurFloorIndex, setCurFloorIndex, 1);
  QZ_PROPERTY(QZCookedNum<int>, getRestReviveTimes, setRestReviveTimes, kRevivals);
  std::optional<int> takeFreeRevival() override;

  // --- Two doors to bonus games, once in a block
  QZ_PROPERTY(QZCookedNum<int>, getBonusPortalFloor, setBonusPortalFloor, 2);  ///< relative to the block
  QZ_PROPERTY(QZCookedNum<int>, getBonusTypeForQuestionPortal, setBonusTypeForQuestionPortal, 1);
  QZ_PROPERTY(QZCookedNum<int>, getBonusTypeFroExclamationPortal, setBonusTypeFroExclamationPortal, 1);
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredBonusLevel, setHasEnteredBonusLevel);

  QZ_PROPERTY(QZCookedNum<int>, getHunDunAppearFloor, setHunDunAppearFloor);  ///< floor of the chaos enemy

  // --- The hall of the three guards, and the corridor that skips ten floors
  QZ_PROPERTY(QZCookedNum<int>, getLevel98PortalFloor, setLevel98PortalFloor);
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredLevel98, setHasEnteredLevel98);
  QZ_PROPERTY(Ref<QZLevelSpotInfo>, getLevel98SpotInfo, setLevel98SpotInfo);
  QZ_PROPERTY(Ref<QZLevelSpotInfo>, getCorridorSpotInfo, setCorridorSpotInfo);  ///< null: none in this block
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredCorridor, setHasEnteredCorridor);
  QZLevelSpotInfo* inside(int level) const override;
  int getLevelInside() const override;  ///< the corridor, until the player has finished it
  /// Enters the corridor from the last floor of a block, instead of the next floor.
  void enterCorridor();
  void declineCorridor();
  /// floors skipped in this run, which don't count for the ranking
  QZ_PROPERTY(QZCookedNum<int>, getFloorsSkipped, setFloorsSkipped);

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  static const Fields<QZLevelEndlessSpotInfo>& fields();

  using Unique = QZLevelEnemyEmitSpotInfo::UniqueEnemySpotInfo;
  Unique* find(FLOOR_ENEMY who) const;
  void add(FLOOR_ENEMY who, int dataId, bool lives = true);
  bool lives(FLOOR_ENEMY who) const;

  void pickForRun(int floor);
  bool pickBlock(bool withBoss = true, bool withElite = true);
  void pickDoors();
  bool isSpotVersionAcceptable() const;
  bool becomeNewer(const Json::Value& older);

  // Whether the corridor has moved the guards' hall and the chaos enemy to a later block
  QZCookedNum<bool> level98EffectByCorridor_, hunDunEffectByCorridor_;
};

/// Returns the current run, or one that can be resumed. Null: there is none.
QZLevelEndlessSpotInfo* towerRun();
/// Call this when the player has taken the door to the next floor. Progress is saved on the device at once, and
/// uploaded during the next fight.
void enterHigherFloor();
