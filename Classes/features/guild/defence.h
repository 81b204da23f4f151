#pragma once
#include "Classes/features/guild/buildings/dungeons.h"
#include "Classes/features/guild/guild_feature.h"

/// The attackers of a building, and the reward for the first player who defeats them. A request fills this in.
struct QZGuildMonsterInvasionDefenseInfo : Object {
  static const Fields<QZGuildMonsterInvasionDefenseInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  explicit QZGuildMonsterInvasionDefenseInfo(int building) : buildingIDToDefend(building) {}

  const QZCookedNum<int> buildingIDToDefend;
  bool isTold = false;  ///< the reply has arrived
  QZCookedNum<int> enemyID, enemyLevel;
  std::string lostProsperityRule, desc;
  std::vector<Ref<QZItem>> rewards;
  QZCookedNum<int> levelID;  ///< level with the attackers
};

/// The guild's levels: its dungeons, and those in which members defend its buildings against monsters. The functions
/// return whether a request was sent; otherwise the player is told why. The board then starts the level.
class GuildDefence final : public GuildFeature<GuildDefence> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Pays for the entry. If the level doesn't start, the next entry is free, since the server waits for a report.
  bool requestToEnterGuildDungeon(int level);

  using Invaders = QZGuildMonsterInvasionDefenseInfo;
  /// Only fetches the attackers and the reward.
  bool requestToDefendMonsterInvasion(Invaders& info);
  /// Sends the player to defend the building. `info` gets the level that the board must start.
  bool _requestToDefendMonsterInvasion(Invaders& info);

 private:
  Outcome dungeonOpened(const Json::Value& reply, const Json::Value& asked);
  Outcome invadersTold(const Json::Value& reply, Invaders* info);
  Outcome sentToDefend(const Json::Value& reply, Invaders* info);
};

inline GuildDefence& guildDefence() { return *GuildDefence::sharedManager(); }
