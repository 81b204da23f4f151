#pragma once
#include "Classes/levels/spots/normal_spot_info.h"

class QZSubLevelData;

/// The corridor that skips ten floors of the tower. Its random enemies, landscape, plates and guards are chosen
/// together with the tower's block. A player who returns starts from the beginning, and finds them unchanged.
class QZCorridorSpotInfo : public QZLevelNormalSpotInfo {
 public:
  bool initLevelSpotInfo() override;
  QZ_PROPERTY(QZCookedNum<bool>, getIsPassed, setIsPassed);
  bool getIfLevelPassed() const override { return getIsPassed(); }
  const Landscape* getLandscape() const override { return &landscape_; }
  /// Doesn't record defeated enemies, so they appear again.
  bool handleGameObjBeenKilled(const QZGameObj*, GangPlace) override { return true; }

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  void pickEnemies(const QZSubLevelData& level);
  void pickLandscape(const QZSubLevelData& level);
  void recordEnemyDropsForCorridor(int guard, bool withLoot);

  Landscape landscape_;
};
