#pragma once
#include "Classes/features/guild/guild_feature.h"

class QZStoreItem;

/// What members give to their guild, and get from it: they build, are blessed, buy, and bring materials.
/// Each answers whether it was asked for; otherwise the player has read why not.
class GuildDeals final : public GuildFeature<GuildDeals> {
 public:
  static const std::vector<RequestType> kRequests;

  /// One of the three ways that the hall offers.
  bool buildHall(int type);
  bool bless(int type);
  bool requestToBuyGuildStoreItem(const QZStoreItem* goods, int amount);
  /// So many of a material, but never more than `getMostToDonate`.
  bool requestToDonate(int material, int amount);
  /// What he has, and the warehouse can take.
  static int getMostToDonate(int material);
  /// Materials for wars become his own.
  bool requestExchangeItem(int material, int amount);
  static bool hasPermissionExchangeItem(int material);

 private:
  Outcome built(const Json::Value& reply);
  Outcome blessed(const Json::Value& reply, const Json::Value& asked);
  Outcome bought(const Json::Value& reply, const Json::Value& asked);
  Outcome donated(const Json::Value& reply, const Json::Value& asked);
  Outcome exchanged(const Json::Value& reply);
};

inline GuildDeals& guildDeals() { return *GuildDeals::sharedManager(); }
