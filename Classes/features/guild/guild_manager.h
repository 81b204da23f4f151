#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/ui/guide/guild_town_judgers.h"
#include "engine/core/color.h"

/// The player has joined or left a guild, or there is new data about the player's guild.
inline constexpr Event<> QZ_EVENT_OWN_GUILD_CHANGED{"OWN_GUILD_CHANGED"};

/// The player's guild and rank, and the guild town that is open. Other managers in this folder contain what players can
/// do in a guild.
class QZGuildManager final : public GuildFeature<QZGuildManager>, public GuildTown {
 public:
  static constexpr std::string_view TAG_REQUEST_GUILD_INFO = "REQUEST_GUILD_INFO";

  static const std::vector<RequestType> kRequests;

  QZGuildInfo* getGuild() const { return guild_; }  ///< null if the player has none
  /// Sets the player's guild; null when the player has left it.
  void setGuild(QZGuildInfo* guild);
  void setName(const std::string& name);
  QZGuildMember* getSelfInGuild() const;  ///< null while the player isn't known as a member
  QZGuildBuildingInfo* getGuildBuildingInfo(int id) const;
  /// Returns a building of the player's guild by type, or null: `guilds().get<QZGuildStore>()`
  template <class Building>
  Building* get() const {
    return guild_ ? guild_->get<Building>() : nullptr;
  }

  // --- Rights
  bool isAllowed(GuildRight right) const;
  /// Returns whether the player may do this to `other`.
  bool isAllowed(GuildRight right, const QZGuildMember& other) const;

  // --- Requests
  bool requestGuildInfo();
  /// Requests a guild's town. The scene changes when the reply arrives.
  bool requestToEnterGuildTown(int gid);
  bool requestToEnterMyGuildTown();
  /// Requests a building's data for its board.
  bool requestGuildBuildingInfo(int building);
  /// Returns the building of the last reply; 0 if the reply only said that the guild has changed.
  int getBuildingTold() const { return told_; }
  /// Requests a building's state in the background; -1: all buildings. At most twice a minute, unless construction has
  /// ended there since.
  bool requestNewestBuildingInfo(QZGuildInfo* guild, int building);

  // --- The open town
  QZGuildInfo* getGuildVisiting() const { return visiting_; }
  int getVisitingGuildID() const { return visiting_ ? visiting_->getGID() : -1; }
  bool isVisitingOthersGuildTown() const override { return visiting_ && visiting_ != guild_; }
  bool isTownKnown() const override { return visiting_ != nullptr; }
  void cameHome(const Json::Value& reply) override;
  /// Returns the heroes in the town, for `createTownsfolk`.
  const Json::Value& getTownsfolk() const { return townsfolk_; }
  /// Reads a reply that leads to a guild's town. Returns false if it doesn't contain a guild.
  bool handleGuildTownEnterResponse(const Json::Value& reply, int gid);

  // --- For tutorials
  bool isBuildingNeverBeenConstructed(unsigned building) const override;
  bool isAllowedToConstructBuilding() const override { return isAllowed(guild_rights::CONSTRUCT); }
  bool hasAnyBuildingBeingAttacked() const override { return guild_ && guild_->hasAnyBuildingBeingInvated(); }

  /// Reads fields that any reply may have: "position", "permission", "contribution", "skill_effect_plus".
  void heard(const Json::Value& reply);
  /// Reads "ginfo" and the fields beside it. If it is empty, the player has no guild.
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
  std::map<std::pair<int, int>, time_t> renewed_;  // time of the last request by guild and building
};

inline QZGuildManager& guilds() { return *QZGuildManager::sharedManager(); }
