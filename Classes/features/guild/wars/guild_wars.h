#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/features/guild/wars/lineup.h"
#include "Classes/features/guild/wars/war.h"

/// Wars between two guilds: declaring one, the letters about it, who fights in which team, and the fights.
class GuildWars final : public GuildFeature<GuildWars> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Declaring one costs 神木令, unless the other guild needn't be paid for
  bool requestGuildDeclareWar(QZGuildInfo* target, bool needCost);
  bool requestGuildForceDeclareWar(int gid);
  static int priceOfForce();  ///< so many of them

  // --- Letters. The records are the own guild's; null without one
  static QZGuildLetter* getLetter();
  static QZGuildDeclareDeployInfo* getDeployment();
  bool requestGuildLetterList();
  bool requestGuildDecideLetter(int gid, bool agree);

  // --- Teams
  bool requestGuildDeployInfo();
  bool saveGuildDeployInfo(const QZGuildDeclareDeployInfo::Teams& wanted);

  // --- The war: `part<QZGuildDeclareWar>()` of the other guild
  bool requestGuildMakeWar(QZGuildInfo* target);
  bool requestGuildDeclareWarTeamInfo(QZGuildInfo* target, int team);
  bool requestEnterDeclareWar(QZGuildInfo* target, int rid, int team);
  /// The teams from which he went into his last fight, for where he comes back to. Once.
  struct Teams {
    Ref<QZGuildInfo> other;
    int team = 0;
  };
  Teams takeTeamsLeft() { return std::exchange(left_, {}); }
  /// He goes to the guilds' map for his war: there it opens at once.
  QZ_PROPERTY(bool, getNeedToShowPKLayer, setNeedToShowPKLayer);

  bool requestAllGuildWarInfo();
  const std::vector<QZGuildDeclareWarNews>& getAllDeclareWarNews() const { return news_; }

 private:
  Outcome declared(const Json::Value& reply, QZGuildInfo* target);
  Outcome forced(const Json::Value& reply);
  void lettersReceived(const Json::Value& reply);
  void deploymentReceived(const Json::Value& reply);
  void warReceived(const Json::Value& reply, QZGuildInfo* target);
  void teamReceived(const Json::Value& reply, const Json::Value& asked, QZGuildInfo* target);
  Outcome fightBegins(const Json::Value& reply, const Json::Value& asked, QZGuildInfo* target);
  Outcome fightReported(const Json::Value& reply, const Json::Value& asked);
  void newsReceived(const Json::Value& reply);

  std::vector<QZGuildDeclareWarNews> news_;
  Teams left_;
};

inline GuildWars& guildWars() { return *GuildWars::sharedManager(); }
