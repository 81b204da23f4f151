#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/features/guild/wars/lineup.h"
#include "Classes/features/guild/wars/war.h"

/// Wars between two guilds: declarations, letters, teams and fights.
class GuildWars final : public GuildFeature<GuildWars> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Declaring a war costs 神木令, unless the other guild can be attacked for free
  bool requestGuildDeclareWar(QZGuildInfo* target, bool needCost);
  bool requestGuildForceDeclareWar(int gid);
  static int priceOfForce();  ///< price in 神木令

  // --- Letters and teams of the player's guild; null without a guild
  static QZGuildLetter* getLetter();
  static QZGuildDeclareDeployInfo* getDeployment();
  bool requestGuildLetterList();
  bool requestGuildDecideLetter(int gid, bool agree);

  // --- Changing the teams
  bool requestGuildDeployInfo();
  bool saveGuildDeployInfo(const QZGuildDeclareDeployInfo::Teams& wanted);

  // --- Fights of a war. The other guild's `part<QZGuildDeclareWar>()` contains its state
  bool requestGuildMakeWar(QZGuildInfo* target);
  bool requestGuildDeclareWarTeamInfo(QZGuildInfo* target, int team);
  bool requestEnterDeclareWar(QZGuildInfo* target, int rid, int team);
  struct Teams {
    Ref<QZGuildInfo> other;
    int team = 0;
  };
  /// Returns the teams of the last fight once, for the board that opens after it.
  Teams takeTeamsLeft() { return std::exchange(left_, {}); }
  /// Whether the guilds' map opens the board of the war at once.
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
