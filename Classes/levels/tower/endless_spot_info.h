#pragma once
#include "Classes/levels/spots/normal_spot_info.h"
#include "Classes/levels/tower/floor_drops.h"

// Levels behind the tower's doors. One comes back from them.
constexpr int kGuardsHall = 700098, kTreasury = 700099;

/// A run through the tower, floor after floor. Ten floors make a block, which is one map with three sections each; a
/// new block is drawn anew. It also keeps where the player has left off in the levels that lie behind the tower's
/// doors.
class QZLevelEndlessSpotInfo : public QZLevelNormalSpotInfo {
 public:
  static constexpr int kFloorsInBlock = 10, kSectionsInFloor = 3, kRevivals = 10, kHighest = 9999;
  static int floorIndexToFirstSection(int floor) { return (floor - 1) % kFloorsInBlock * kSectionsInFloor; }
  static int baseFloorIndexFromSub(int floor) { return (floor - 1) / kFloorsInBlock * kFloorsInBlock + 1; }
  /// The floor of that section, in the block of that floor.
  static int sectionIndexToFloor(int floor, int section) {
    return baseFloorIndexFromSub(floor) + section / kSectionsInFloor;
  }

  void beginAt(int floor) override;
  bool initLevelSpotInfo() override { return updateSpotInfoWithFloorIdx(getCurFloorIndex(), true); }
  /// He stands on that floor. `fresh`: a new run, or a jump; without it only a new block is drawn.
  bool updateSpotInfoWithFloorIdx(int floor, bool fresh);
  /// Behind the last foe that he has beaten; before the door, when none is left on his floor.
  Start getStart() const override;

  // --- Who comes, and what they leave
  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;
  /// Who waits on that floor beside the gangs: the phoenix until it is beaten, or the chaos enemy. Id 0: nobody.
  GangEnemies getWaitingEnemy(int floor) const;
  std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) override;
  Items getAllDrops() const;  ///< that anybody here may leave
  std::optional<Items> getHurtDrops(const QZGameObj* enemy) override;
  std::optional<unsigned> getSpirit(const QZGameObj* enemy) const override;
  Json::Value getReport() const override;
  std::string getRecord() const override { return "第" + std::to_string(getCurFloorIndex()) + "层"; }
  bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) override;
  bool handleBossHPChanged(const QZGameObj* boss, GangPlace born) override;
  float getFloorHunDunHpLeft() const;  ///< a share; 0: it is beaten
  /// He leaves its floor: it comes again in the next block, as he has left it.
  void leaveHunDunBehind();

  QZ_PROPERTY(QZCookedNum<int>, getCurFloorIndex, setCurFloorIndex, 1);
  QZ_PROPERTY(QZCookedNum<int>, getRestReviveTimes, setRestReviveTimes, kRevivals);
  std::optional<int> takeFreeRevival() override;

  // --- Two doors lead to bonus games, once in a block
  QZ_PROPERTY(QZCookedNum<int>, getBonusPortalFloor, setBonusPortalFloor, 2);  ///< counted within the block
  QZ_PROPERTY(QZCookedNum<int>, getBonusTypeForQuestionPortal, setBonusTypeForQuestionPortal, 1);
  QZ_PROPERTY(QZCookedNum<int>, getBonusTypeFroExclamationPortal, setBonusTypeFroExclamationPortal, 1);
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredBonusLevel, setHasEnteredBonusLevel);

  QZ_PROPERTY(QZCookedNum<int>, getHunDunAppearFloor, setHunDunAppearFloor);  ///< where the chaos enemy waits

  // --- The hall of the three guards, and the corridor that skips ten floors
  QZ_PROPERTY(QZCookedNum<int>, getLevel98PortalFloor, setLevel98PortalFloor);
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredLevel98, setHasEnteredLevel98);
  QZ_PROPERTY(Ref<QZLevelSpotInfo>, getLevel98SpotInfo, setLevel98SpotInfo);
  QZ_PROPERTY(Ref<QZLevelSpotInfo>, getCorridorSpotInfo, setCorridorSpotInfo);  ///< null: there is none in this block
  QZ_PROPERTY(QZCookedNum<bool>, getHasEnteredCorridor, setHasEnteredCorridor);
  QZLevelSpotInfo* inside(int level) const override;
  int getLevelInside() const override;  ///< the corridor, until he is through
  /// From the last floor of a block, in place of the next one.
  void enterCorridor();
  void declineCorridor();
  QZ_PROPERTY(QZCookedNum<int>, getFloorsSkipped, setFloorsSkipped);  ///< in this run: they don't count for the ranks

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  static const Fields<QZLevelEndlessSpotInfo>& fields();

  using Unique = QZLevelEnemyEmitSpotInfo::UniqueEnemySpotInfo;
  Unique* find(FLOOR_ENEMY who) const;
  void add(FLOOR_ENEMY who, int dataId, bool lives = true);
  bool lives(FLOOR_ENEMY who) const;

  void drawForRun(int floor);
  bool drawBlock(bool withBoss = true, bool withElite = true);
  void drawDoors();
  bool isSpotVersionAcceptable() const;
  bool becomeNewer(const Json::Value& older);

  // The corridor has put these two off by a block.
  QZCookedNum<bool> level98EffectByCorridor_, hunDunEffectByCorridor_;
};

/// The run that the player is in, or could go on with. Null: a new one would begin.
QZLevelEndlessSpotInfo* towerRun();
/// He has taken the door of his floor. What he has won is kept on this device at once, and sent while he fights on.
void enterHigherFloor();
