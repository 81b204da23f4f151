#pragma once
#include "Classes/features/guild/guild_feature.h"

class QZStoreItem;

/// Exchanges between members and their guild: contributions, blessings, purchases and donations. The functions return
/// whether a request was sent; otherwise the player is told why.
class GuildDeals final : public GuildFeature<GuildDeals> {
 public:
  static const std::vector<RequestType> kRequests;

  /// `type`: one of the three ways that the hall offers.
  bool buildHall(int type);
  bool bless(int type);
  bool requestToBuyGuildStoreItem(const QZStoreItem* goods, int amount);
  /// Donates a material; at most `getMostToDonate`.
  bool requestToDonate(int material, int amount);
  /// Returns how many the player has and the warehouse has room for. One donation may be limited to fewer.
  static int getMostToDonate(int material);
  /// Exchanges wood from the warehouse for a token to declare war. `amount`: the stock that the player has seen.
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
