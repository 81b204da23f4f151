#pragma once
#include "Classes/levels/spots/normal_spot_info.h"

class QZSubLevelData;

/// The corridor that skips ten floors of the tower. Its enemies, landscape, plates and guards are drawn together with
/// the tower's block. A player who returns starts from the beginning with the same ones.
class QZCorridorSpotInfo : public QZLevelNormalSpotInfo {
 public:
  bool initLevelSpotInfo() override;
  QZ_PROPERTY(QZCookedNum<bool>, getIsPassed, setIsPassed);
  bool getIfLevelPassed() const override { return getIsPassed(); }
  const Landscape* getLandscape() const override { return &landscape_; }
  /// Defeated enemies aren't saved.
  bool handleGameObjBeenKilled(const QZGameObj*, GangPlace) override { return true; }

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  void drawEnemies(const QZSubLevelData& level);
  void drawLandscape(const QZSubLevelData& level);
  void recordEnemyDropsForCorridor(int guard, bool withLoot);

  Landscape landscape_;
};
