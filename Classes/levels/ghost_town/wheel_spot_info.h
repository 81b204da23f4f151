#pragma once
#include "Classes/levels/ghost_town/wheel_bosses.h"
#include "Classes/levels/spots/level_spot_info.h"
#include "Classes/lib/fields.h"

/// The checkpoint of a wheel fight: bosses chosen by the server that come one after the other, without healing for the
/// hero. A player who leaves continues with the same boss, and both keep their HP.
class QZLevelWheelFightingSpotInfo : public QZLevelSpotInfo {
 public:
  using Boss = QZLevelWheelFightingBossInfo;

  /// Returns false, since only the server knows the bosses.
  bool initLevelSpotInfo() override { return false; }
  Start getStart() const override;

  // --- Enemies
  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;
  int getLastEmittingEmitterIndex(int section) const override { return bosses_.getLastEmittingEmitterIndex(section); }
  int getEmitterRemainCount(int section) const override { return bosses_.getEmitterRemainCount(section); }
  int getLastEmittingGangIndex(int section, int emitter) const override {
    return bosses_.getLastEmittingGangIndex(section, emitter);
  }
  int getGangRemainCount(int section, int emitter) const override {
    return bosses_.getGangRemainCount(section, emitter);
  }
  const Boss* getBossSpotInfo(GangPlace place) const { return bosses_.find(place); }

  // --- Progress, which the server uses for the ranking
  int getFinalRound() const { return bosses_.next().second; }  ///< from 0 on
  float getFinalBossRemainHPInPercent() const;                 ///< as a share: 1 = full HP
  unsigned getRound() const override { return static_cast<unsigned>(getFinalRound()) + 1; }
  Json::Value getReport() const override;
  std::string getRecord() const override;

  // --- During the fight
  std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) override;
  bool handleRoleStartingFightInSection(int section) override;
  bool handleGameObjBeenKilled(const QZGameObj* boss, GangPlace born) override;
  bool handleGameObjIsDead(const QZGameObj* boss, GangPlace born) override {
    return handleGameObjBeenKilled(boss, born);
  }
  bool handleBossHPChanged(const QZGameObj* boss, GangPlace born) override;
  bool handleFightingRoleHPChanged(const QZGameObj* hero) override;
  bool handleFightingRoleMPChanged(const QZGameObj* hero) override;
  bool handlePlayerAbortAndLeaveLevel() override;

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  static const Fields<QZLevelWheelFightingSpotInfo>& fields();

  QZLevelWheelFightingEmitInfo bosses_;
  QZCookedNum<unsigned> generateTime_;
  QZCookedNum<int> roleHPRemain_ = -1, roleMPRemain_ = -1, fightingSectionIndex_ = -1;
  Point rolePosLeaveLevel_;
};
