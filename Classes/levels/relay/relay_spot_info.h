#pragma once
#include "Classes/levels/spots/normal_spot_info.h"

struct QZEnemyGangInfo;

/// Where a relay stands: its bosses come as the player before has left them. What this one takes from them is his part
/// in it, and the server adds it to the others'.
class QZLevelRelaySpotInfo : public QZLevelNormalSpotInfo {
 public:
  bool initLevelSpotInfo() override;
  void levelEntered(int floor, int progressId) override;
  bool getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const override;

  /// As their own lists say: they lose something again and again, for whoever comes.
  std::optional<Items> getEnemyDrops(const QZGameObj*, bool) override { return std::nullopt; }
  bool handleBossHPChanged(const QZGameObj* boss, GangPlace born) override;
  bool handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) override;
  /// It doesn't count: all is as he has found it, and nothing changes any more.
  void forfeit();

  /// In percent, with what he has done now: of the whole relay, and of his own part.
  double getProgress() const { return withShare(progress_); }
  double getContribution() const { return withShare(contribution_); }
  double getShare() const;  ///< what he has done now

  Json::Value getReport() const override;
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  template <class See>
  void forEachGang(See see) const;
  template <class See>
  void forEachBoss(See see) const;
  double withShare(double before) const;

  QZCookedNum<double> progress_, contribution_;  // as he has found it
  QZCookedNum<int> progressId_;
  QZCookedNum<long> sumHPBase_;   // of all who come there
  QZCookedNum<long> attackedHP_;  // of those who aren't bosses
  QZCookedNum<bool> isActive_;
  std::map<int, QZCookedNum<float>> found_;  // the HP in which he has found each boss
  std::vector<int> killedBosses_;
};
