#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/ui/guide/guild_town_judgers.h"
#include "engine/core/color.h"

/// The player has a guild now, or another one, or none.
inline constexpr Event<> QZ_EVENT_OWN_GUILD_CHANGED{"OWN_GUILD_CHANGED"};

/// The player's guild, what he is in it, and the guild's town that he is in. What there is to do in a guild lies with
/// other managers, in this folder.
class QZGuildManager final : public GuildFeature<QZGuildManager>, public GuildTown {
 public:
  static constexpr std::string_view TAG_REQUEST_GUILD_INFO = "REQUEST_GUILD_INFO";

  static const std::vector<RequestType> kRequests;

  QZGuildInfo* getGuild() const { return guild_; }  ///< null while he has none
  /// What else is about it, such as that he has left it: null.
  void setGuild(QZGuildInfo* guild);
  void setName(const std::string& name);
  QZGuildMember* getSelfInGuild() const;  ///< null while he isn't known as a member
  QZGuildBuildingInfo* getGuildBuildingInfo(int id) const;
  /// A building of his guild as what it is, null without one: `guilds().get<QZGuildStore>()`
  template <class Building>
  Building* get() const {
    return guild_ ? guild_->get<Building>() : nullptr;
  }

  // --- What he may do
  bool isAllowed(GuildRight right) const;
  /// To somebody else.
  bool isAllowed(GuildRight right, const QZGuildMember& other) const;

  // --- Asking
  bool requestGuildInfo();
  /// Whose town he goes to. The scene changes when the answer comes.
  bool requestToEnterGuildTown(int gid);
  bool requestToEnterMyGuildTown();
  /// For the board that opens in one of his guild's buildings.
  bool requestGuildBuildingInfo(int building);
  /// That the last answer was about; 0: there was other news, and he has to look again.
  int getBuildingTold() const { return told_; }
  /// What there is of that guild's buildings now, -1 = of all. Nobody waits. Twice a minute at most, unless works have
  /// ended there since.
  bool requestNewestBuildingInfo(QZGuildInfo* guild, int building);

  // --- The town that he is in
  QZGuildInfo* getGuildVisiting() const { return visiting_; }
  int getVisitingGuildID() const { return visiting_ ? visiting_->getGID() : -1; }
  bool isVisitingOthersGuildTown() const override { return visiting_ && visiting_ != guild_; }
  bool isTownKnown() const override { return visiting_ != nullptr; }
  void cameHome(const Json::Value& reply) override;
  /// Its people, as `createTownsfolk` wants them.
  const Json::Value& getTownsfolk() const { return townsfolk_; }
  /// Any answer that leads to a guild's town. False: it says nothing about a guild.
  bool handleGuildTownEnterResponse(const Json::Value& reply, int gid);

  // --- For lessons
  bool isBuildingNeverBeenConstructed(unsigned building) const override;
  bool isAllowedToConstructBuilding() const override { return isAllowed(guild_rights::CONSTRUCT); }
  bool hasAnyBuildingBeingAttacked() const override { return guild_ && guild_->hasAnyBuildingBeingInvated(); }

  /// What any reply may say of him besides: "position", "permission", "contribution".
  void heard(const Json::Value& reply);
  /// "ginfo" with what lies beside it. Without a guild in it, he has none.
  void readOwnGuild(const Json::Value& reply);
  bool prophaseHandleAllError(const QZError* error) override;

  static Color getGuildNameColorByRank(int rank);

 private:
  void tellNews(int letters);
  bool infoReceived(const Json::Value& reply);
  bool townEntered(const Json::Value& reply, const Json::Value& asked);
  Outcome buildingReceived(const Json::Value& reply, const Json::Value& asked);
  void buildingsReceived(const Json::Value& reply, QZGuildInfo* guild);

  Ref<QZGuildInfo> guild_, visiting_;
  GuildRights rights_;
  Json::Value townsfolk_;
  int told_ = 0, letters_ = 0, war_ = 0;
  std::map<std::pair<int, int>, time_t> renewed_;  // guild and building
};

inline QZGuildManager& guilds() { return *QZGuildManager::sharedManager(); }
