#pragma once
#include "Classes/app/game_result.h"
#include "Classes/app/requests/feature.h"
#include "Classes/features/missions/mission_item.h"
#include "Classes/features/missions/mission_kinds.h"

struct QZKillingsInfo;

/// The player's missions: those of each day, a bounty, those for a while, the stories, and his guild's, as long as he
/// has one. It hears what he does in levels, and of his guild, by itself.
class QZMissionManager final : public Feature<QZMissionManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using Missions = std::vector<Ref<QZMissionItem>>;

  bool init() override;
  Missions getMissions(MissionKind::Type type) const;
  QZWantedMissionItem* getWantedMission() const;    ///< null without one
  QZMissionItem* getMissionItemById(int id) const;  ///< the first: two kinds may use the same number
  /// Those that aren't the guild's.
  bool isAnyTownMissionComplete() const { return isAnyComplete(false); }
  bool isAnyGuildMissionComplete() const { return isAnyComplete(true); }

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

  Missions missions_;  // of all kinds
  int luckyStars_ = 0, checkedLevel_ = 0;
};

inline QZMissionManager& missions() { return *QZMissionManager::sharedManager(); }
