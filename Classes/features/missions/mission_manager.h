#pragma once
#include "Classes/app/game_result.h"
#include "Classes/app/requests/feature.h"
#include "Classes/features/missions/mission_item.h"
#include "Classes/features/missions/mission_kinds.h"

struct QZKillingsInfo;

/// The player's missions: daily ones, a bounty, missions with time limits, story missions, and those of the guild. It
/// observes killed enemies and the guild by itself. Fights report the end of a level with `levelEnded`.
class QZMissionManager final : public Feature<QZMissionManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using Missions = std::vector<Ref<QZMissionItem>>;

  bool init() override;
  Missions getMissions(MissionKind::Type type) const;
  QZWantedMissionItem* getWantedMission() const;    ///< null if there is none
  QZMissionItem* getMissionItemById(int id) const;  ///< returns the first match: two kinds may use the same id
  /// Ignores guild missions.
  bool isAnyTownMissionComplete() const { return isAnyComplete(false); }
  bool isAnyGuildMissionComplete() const { return isAnyComplete(true); }

  // --- Requests. They return false if nothing was sent; the player is told why.
  bool fetchMissionListsFromServer();
  bool requestToAcceptMission(QZMissionItem* mission);
  bool canUpgrade(const QZMissionItem* mission) const;
  bool upgradeMissionLevel(QZMissionItem* mission);
  bool acquireMissionReward(QZMissionItem* mission);
  bool acquireMissionRewardImmediately(QZMissionItem* mission);
  bool passWantedMission(QZMissionItem* wanted);
  bool updateWantedMissionCountdown();
  /// Returns how many additional stars the last upgrade has brought.
  int getCriticalAniCnt() const { return luckyStars_; }

  // --- Progress
  /// Checks the times and requirements of all missions.
  void checkAllMissionCondition();
  void levelEnded(const GameResultInfo& result);
  /// Adds to the progress of all accepted missions.
  void updateMissionsProgresses(MissionTarget::Content kind, int id, int amount);
  /// Returns additional enemies for a level: ids of enemies and pets.
  std::vector<int> getMissionEnemies(int level) const;

  // --- Saved data
  Json::Value serializedJsonValue() const;         ///< accepted missions, without story missions
  Json::Value serializedMissionJsonValue() const;  ///< story missions
  bool deserializeFromJsonValue(const Json::Value& json);
  void handleMissionsRefresh(const Json::Value& json);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  void addTo(Json::Value& body) override;
  void listReceived(const Json::Value& reply);
  void missionAccepted(const Json::Value& reply, QZMissionItem* mission);
  bool starsReceived(const Json::Value& reply, const Json::Value& asked);
  Outcome rewardReceived(const Json::Value& reply, const Json::Value& asked);
  void wantedPassed(const Json::Value& reply);
  void clockReceived(const Json::Value& reply);

  bool isAnyComplete(bool ofGuild) const;
  QZMissionItem* find(const MissionKind& kind, int id) const;
  QZMissionItem* findAsked(const Json::Value& asked) const;
  void refresh(const MissionKind& kind, const Json::Value& list);
  void guildChanged();
  void readGuilds();
  bool claim(QZMissionItem* mission, bool atOnce);
  void claimed(QZMissionItem& mission);
  void refreshDay();
  void heroChanged();
  void fighterKilled(QZKillingsInfo* kill);
  void changed();

  Missions missions_;
  int luckyStars_ = 0, checkedLevel_ = 0;
};

inline QZMissionManager& missions() { return *QZMissionManager::sharedManager(); }
