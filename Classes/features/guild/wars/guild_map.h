#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/features/guild/wars/lineup.h"

/// The server has described a guild on the map.
inline constexpr Event<QZGuildInfo> QZ_EVENT_GUILD_SEAT_TOLD{"REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO"};

/// The map on which all guilds have a seat, by their ranks, and the islands for which they fight in squads.
class GuildMap final : public GuildFeature<GuildMap> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- All guilds, the first rank first
  bool enterGuildMap();
  bool requireGuildIslandEntranceInfo(QZGuildInfo* guild);
  const std::vector<Ref<QZGuildInfo>>& getGuilds() const { return guilds_; }
  QZGuildInfo* getGuildIslandInfoByRank(int rank) const;  ///< from 1 on; null for others
  int getGuildRankByGID(int gid) const;                   ///< -1: it isn't on the map
  QZGuildInfo* getEnemy() const;                          ///< with which one's own is at war; null at peace
  /// What the player can do about a guild.
  enum Action : int {
    VISIT = 1,
    ENTER = 2,
    APPLY = 0x40,
    DECLARED = 0x80,
    MAKE_WAR = 0x100,
    DEPLOY = 0x200,
    DECLARE_WAR = 0x800
  };
  static int getAvailabelActionToOtherGuild(const QZGuildInfo* guild);

  // --- The fairy islands
  bool enterGuildSnatchWarMap();
  const std::vector<Ref<QZGuildFairyIslandInfo>>& getIslands() const { return islands_; }
  std::string getGuildFairyIslandName(int number) const;
  bool requestGuildFairyIslandInfo(QZGuildFairyIslandInfo* island);
  bool requestToJoinGuildSnatchWar(QZGuildFairyIslandInfo* island);

  // --- Its squads; null without a guild
  static QZGuildSnatchWarLineupInfo* getLineup();
  bool requestGuildSnatchLineupInfo();
  bool saveGuildSnatchLineupInfo(const QZGuildSnatchWarLineupInfo::Squads& squads,
                                 const QZGuildSnatchWarLineupInfo::Targets& targets);
  bool requestToJoinSubstitute();

  // --- Fights that were recorded
  bool requestGuildSnatchVideoList(QZGuildSnatchRecordInfo* record);
  /// From there he comes back to the list of that battle.
  bool requestGuildPlaySnatchRecordingInfo(QZGuildSnatchRecordInfo* battle, int recording);
  const DuelSetup& getRecording() const { return recording_; }  ///< the one that is to be shown

 private:
  bool mapReceived(const Json::Value& reply);
  void seatTold(const Json::Value& reply, QZGuildInfo* guild);
  bool islandsReceived(const Json::Value& reply);
  void islandReceived(const Json::Value& reply, QZGuildFairyIslandInfo* island);
  void joined(const Json::Value& reply, QZGuildFairyIslandInfo* island);
  void lineupReceived(const Json::Value& reply);
  void lineupSaved(const Json::Value& reply, QZGuildSnatchWarLineupInfo* saved);
  void substituteJoined(const Json::Value& reply);
  void videosReceived(const Json::Value& reply, QZGuildSnatchRecordInfo* record);
  bool recordingReceived(const Json::Value& reply, const Json::Value& asked, QZGuildSnatchRecordInfo* battle);

  std::vector<Ref<QZGuildInfo>> guilds_;
  std::vector<Ref<QZGuildFairyIslandInfo>> islands_;
  DuelSetup recording_;
};

inline GuildMap& guildMap() { return *GuildMap::sharedManager(); }
