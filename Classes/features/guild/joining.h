#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"

/// Joining a guild: the list of all guilds, applying, and founding a new one.
class GuildJoining final : public GuildFeature<GuildJoining> {
 public:
  static const std::vector<RequestType> kRequests;
  using Guilds = std::vector<Ref<QZGuildInfo>>;

  // --- All guilds by rank, loaded page by page
  const Guilds& getGuildList() const { return list_; }
  bool isSearchResult() const { return isSearched_; }
  bool requestGuildList();  ///< starts with the first page
  bool requestMoreGuilds();
  bool requestGuildSearched(const std::string& name);
  /// Replaces the list with one from the reply to another request.
  void setGuildList(const Json::Value& list);

  bool requestToJoinGuild(int gid);

  // --- Founding. Returns false if something is wrong; the player is told what.
  enum Currency { SPIRIT, POINTS };
  static constexpr int kLevel = 50;
  static constexpr size_t kNameSigns = 7;
  static constexpr int priceIn(Currency currency) { return currency == SPIRIT ? 5'000'000 : 5'000; }
  bool requestToCreateGuild(const std::string& name, Currency currency);

 private:
  bool askForList(int offset);
  void listReceived(const Json::Value& reply, const Json::Value& asked);
  void searched(const Json::Value& reply);
  void applied(const Json::Value& reply, const Json::Value& asked);
  Outcome created(const Json::Value& reply);

  Guilds list_;
  bool isSearched_ = false;
};

inline GuildJoining& guildJoining() { return *GuildJoining::sharedManager(); }
