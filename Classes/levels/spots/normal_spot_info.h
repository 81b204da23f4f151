/*
 * Declares the checkpoint that stores an ordinary level's enemies and boss drops, and that other
 * kinds of spot derive from to change single steps.
 */
#pragma once
#include "Classes/levels/spots/enemy_emit_spot_info.h"

class QZEnemyData;

/// The checkpoint of an ordinary level: all living enemies appear again.
class QZLevelNormalSpotInfo : public QZLevelSpotInfo {
 public:
  bool initLevelSpotInfo() override;
  virtual bool getIfLevelPassed() const { return enemies_ && enemies_->areAllBossesDead(); }

  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;
  std::optional<Items> getEnemyDrops(const QZGameObj* enemy, bool clear) override;
  bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) override;

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 protected:
  void addBoss(unsigned enemy);

  // Null until initLevelSpotInfo or deserializeFromJsonValue has created it, and until then the
  // level doesn't count as passed.
  Ref<QZLevelEnemyEmitSpotInfo> enemies_;
};
