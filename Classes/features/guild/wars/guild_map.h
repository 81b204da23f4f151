#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/features/guild/wars/lineup.h"

/// The server has sent the data of a guild on the map.
inline constexpr Event<QZGuildInfo> QZ_EVENT_GUILD_SEAT_TOLD{"REQUEST_GUILD_MAP_ISLAND_ENTRANCE_INFO"};

/// The map of all guilds by rank, and the islands that they fight for in squads.
class GuildMap final : public GuildFeature<GuildMap> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- All guilds, by rank
  bool enterGuildMap();
  bool requireGuildIslandEntranceInfo(QZGuildInfo* guild);
  const std::vector<Ref<QZGuildInfo>>& getGuilds() const { return guilds_; }
  QZGuildInfo* getGuildIslandInfoByRank(int rank) const;  ///< the first rank is 1; null if there is no such rank
  int getGuildRankByGID(int gid) const;                   ///< -1: not on the map
  QZGuildInfo* getEnemy() const;                          ///< the guild at war with the player's own; null: none
  /// Buttons that the map can offer for a guild. The values can be combined.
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

  // --- Line-ups for the islands; null without a guild
  static QZGuildSnatchWarLineupInfo* getLineup();
  bool requestGuildSnatchLineupInfo();
  bool saveGuildSnatchLineupInfo(const QZGuildSnatchWarLineupInfo::Squads& squads,
                                 const QZGuildSnatchWarLineupInfo::Targets& targets);
  bool requestToJoinSubstitute();

  // --- Recorded fights
  bool requestGuildSnatchVideoList(QZGuildSnatchRecordInfo* record);
  /// Starts the replay. Afterwards the player returns to the list of that battle.
  bool requestGuildPlaySnatchRecordingInfo(QZGuildSnatchRecordInfo* battle, int recording);
  const DuelSetup& getRecording() const { return recording_; }  ///< the recording to show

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
