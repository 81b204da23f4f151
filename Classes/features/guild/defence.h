#pragma once
#include "Classes/features/guild/buildings/dungeons.h"
#include "Classes/features/guild/guild_feature.h"

/// Who attacks a building of the guild, and what the first gets who drives them away: a request fills it in.
struct QZGuildMonsterInvasionDefenseInfo : Object {
  static const Fields<QZGuildMonsterInvasionDefenseInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  explicit QZGuildMonsterInvasionDefenseInfo(int building) : buildingIDToDefend(building) {}

  const QZCookedNum<int> buildingIDToDefend;
  bool isTold = false;  ///< the server has answered
  QZCookedNum<int> enemyID, enemyLevel;
  std::string lostProsperityRule, desc;
  std::vector<Ref<QZItem>> rewards;
  QZCookedNum<int> levelID;  ///< where he meets them, once he is sent there
};

/// The guild's own levels: its dungeons, and those where its members drive away the monsters that attack its houses.
/// Each answers whether it was asked for; otherwise the player has read why not.
class GuildDefence final : public GuildFeature<GuildDefence> {
 public:
  static const std::vector<RequestType> kRequests;

  // The board then leads him into the level.
  /// Spends for it. If he doesn't get in, the next time is free: the server waits for his report.
  bool requestToEnterGuildDungeon(int level);

  using Invaders = QZGuildMonsterInvasionDefenseInfo;
  bool requestToDefendMonsterInvasion(Invaders& info);
  /// Sends him against them, as his guild's errand.
  bool _requestToDefendMonsterInvasion(Invaders& info);

 private:
  Outcome dungeonOpened(const Json::Value& reply, const Json::Value& asked);
  Outcome invadersTold(const Json::Value& reply, Invaders* info);
  Outcome sentToDefend(const Json::Value& reply, Invaders* info);
};

inline GuildDefence& guildDefence() { return *GuildDefence::sharedManager(); }
