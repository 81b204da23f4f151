#pragma once
#include "Classes/app/game_result.h"
#include "Classes/app/requests/feature.h"
#include "Classes/features/missions/mission_item.h"
#include "Classes/features/missions/mission_kinds.h"

struct QZKillingsInfo;

/// The player's missions: those of each day, a bounty, those for a while, and the stories. It hears what he does in
/// levels by itself.
class QZMissionManager final : public Feature<QZMissionManager> {
 public:
  static const std::vector<Ask> kAsks;
  using Missions = std::vector<Ref<QZMissionItem>>;

  bool init() override;
  Missions getMissions(MissionKind::Type type) const;
  QZWantedMissionItem* getWantedMission() const;  ///< null without one
  QZMissionItem* getMissionItemById(int id) const;
  /// Those that aren't the guild's.
  bool isAnyTownMissionComplete() const;
  bool isAnyGuildMissionComplete() const { return false; }  // until there are guilds

  // --- What he asks for. False when nothing was sent; he reads why.
  bool fetchMissionListsFromServer();
  bool requestToAcceptMission(QZMissionItem* mission);
  bool canUpgrade(const QZMissionItem* mission) const;
  bool upgradeMissionLevel(QZMissionItem* mission);
  bool acquireMissionReward(QZMissionItem* mission);
  bool acquireMissionRewardImmediately(QZMissionItem* mission);
  bool passWantedMission(QZMissionItem* wanted);
  bool updateWantedMissionCountdown();
  /// So many stars the last one has brought beyond itself.
  int getCriticalAniCnt() const { return luckyStars_; }

  // --- What happens meanwhile
  /// By the clock, and by what he can do now.
  void checkAllMissionCondition();
  void levelEnded(const GameResultInfo& result);
  /// Each mission that he works on hears what he has done.
  void updateMissionsProgresses(MissionTarget::Content kind, int id, int amount);
  /// Whom he has to beat there besides: records of enemies and pets.
  std::vector<int> getMissionEnemies(int level) const;

  // --- As it is saved
  Json::Value serializedJsonValue() const;         ///< those that he works on, without the stories
  Json::Value serializedMissionJsonValue() const;  ///< the stories
  bool deserializeFromJsonValue(const Json::Value& json);
  void handleMissionsRefresh(const Json::Value& json);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  void addTo(Json::Value& body) override;
  void listGotten(const Json::Value& reply);
  void missionAccepted(const Json::Value& reply, const Json::Value& asked);
  void starsGotten(const Json::Value& reply, const Json::Value& asked);
  Outcome rewardGotten(const Json::Value& reply, const Json::Value& asked);
  void wantedPassed(const Json::Value& reply);
  void clockGotten(const Json::Value& reply);

  void refresh(const MissionKind& kind, const Json::Value& list);
  bool claim(QZMissionItem* mission, bool atOnce);
  void claimed(QZMissionItem& mission);
  void refreshDay();
  void heroChanged();
  void fighterKilled(QZKillingsInfo* kill);
  void changed();

  Missions missions_;  // of all kinds
  Json::Value guilds_;
  int luckyStars_ = 0, checkedLevel_ = 0;
};

inline QZMissionManager& missions() { return *QZMissionManager::sharedManager(); }
