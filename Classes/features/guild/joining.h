#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"

/// How a player comes into a guild: he looks at all there are, asks one to take him, or founds his own.
class GuildJoining final : public GuildFeature<GuildJoining> {
 public:
  static const std::vector<RequestType> kRequests;
  using Guilds = std::vector<Ref<QZGuildInfo>>;

  // --- All there are, by rank, some at a time
  const Guilds& getGuildList() const { return list_; }
  bool isSearchResult() const { return isSearched_; }
  bool requestGuildList();  ///< from the first on
  bool requestMoreGuilds();
  bool requestGuildSearched(const std::string& name);
  /// What another answer has brought.
  void setGuildList(const Json::Value& list);

  bool requestToJoinGuild(int gid);

  // --- Founding. False: he has read what is wrong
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
