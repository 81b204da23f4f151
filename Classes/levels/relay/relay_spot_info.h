#pragma once
#include "Classes/levels/spots/normal_spot_info.h"

struct QZEnemyGangInfo;

/// The checkpoint of a relay: its bosses have the HP that the last player has left them. What this player takes from
/// them is the player's share, which the server adds to that of the others.
class QZLevelRelaySpotInfo : public QZLevelNormalSpotInfo {
 public:
  bool initLevelSpotInfo() override;
  void levelEntered(int floor, int progressId) override;
  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;

  /// Lets the bosses' table rows decide about drops, since each player can hurt the bosses again.
  std::optional<Items> getEnemyDrops(const QZGameObj*, bool) override { return std::nullopt; }
  bool handleBossHPChanged(const QZGameObj* boss, GangPlace born) override;
  bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) override;
  void updateWhenGameWin() override { progress_ = 100; }
  /// Discards the player's share: restores the HP of the bosses, and ignores later changes.
  void forfeit();

  /// In percent, including the current fight: of the whole relay, and of the player's own share.
  double getProgress() const { return withShare(progress_); }
  double getContribution() const { return withShare(contribution_); }
  double getShare() const;  ///< the player's share of the current fight

  Json::Value getReport() const override;
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  template <class See>
  void forEachGang(See see) const;
  template <class See>
  void forEachBoss(See see) const;
  double withShare(double before) const;

  QZCookedNum<double> progress_, contribution_;  // before the current fight
  QZCookedNum<int> progressId_;
  QZCookedNum<long> sumHPBase_;   // sum for all enemies
  QZCookedNum<long> attackedHP_;  // HP of defeated enemies that aren't bosses
  QZCookedNum<bool> isActive_;
  std::map<int, QZCookedNum<float>> found_;  // HP of each boss before the fight
  std::vector<int> killedBosses_;
};
