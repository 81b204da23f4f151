#pragma once
#include "Classes/features/guild/guild_feature.h"

/// Building the guild's houses, raising them, and keeping them whole.
class GuildWorks final : public GuildFeature<GuildWorks> {
 public:
  static const std::vector<Ask> kAsks;
  static const std::vector<Need> kNeeds;

  bool requestToConstructBuilding(int building);

 private:
  Outcome constructed(const Json::Value& reply, const Json::Value& asked);
};

inline GuildWorks& guildWorks() { return *GuildWorks::sharedManager(); }
