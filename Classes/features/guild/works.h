#pragma once
#include "Classes/features/guild/buildings/upgrade.h"
#include "Classes/features/guild/guild_feature.h"

/// What the server wants for something: a request fills it in.
struct GuildPrice : Object {
  Ref<QZItem> price;  ///< null until the server has said it
  int increase = 0;   ///< how many more times it brings
};

/// Building the guild's houses, raising them, and keeping them whole; and more of what all may do there today.
/// Each answers whether it was asked for; otherwise the player has read why not.
class GuildWorks final : public GuildFeature<GuildWorks> {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestToConstructBuilding(int building);

  // --- Raising, with what the warehouse has
  using Upgrade = QZGuildBuildingUpgradeInfo;
  /// What it takes; for the other requests.
  bool requestToUpgradeBuilding(Upgrade& info);
  /// When the warehouse has changed meanwhile nothing happens, but `info` has a new `question`.
  bool _requestBuildingUpgrade(Upgrade& info);
  /// Then he has agreed.
  bool _requestBuildingUpgradeConditional(const Upgrade& info);
  /// He pays for it to be raised at once.
  bool _requestBuildingUpgradeDone(const Upgrade& info);
  /// The same for one that is being raised already: what it costs, and then its end.
  bool requestToDoneBuildingUpgrades(int building, GuildPrice& price);
  bool _requestBuildingUggradingDone(int building, const GuildPrice& price);

  // --- More times today, for all members
  bool requestBuyIncreasePriceAccordingBuildingID(int building, GuildPrice& price);
  bool requestToBuyIncreaseAccordingBuildingID(int building, const GuildPrice& price);

  /// Two shields: under them works go on while monsters attack.
  bool _requestToBuyProtectedTime(int building);

 private:
  void addTo(Json::Value& body) override;
  Outcome constructed(const Json::Value& reply, const Json::Value& asked);
  Outcome upgradeTold(const Json::Value& reply, Upgrade* info);
  Outcome upgradeBegun(const Json::Value& reply, const Json::Value& asked, Upgrade* info);
  Outcome guildRaised(const Json::Value& reply);
  Outcome priceTold(const Json::Value& reply, GuildPrice* price);
  Outcome buildingRaised(const Json::Value& reply, const Json::Value& asked);
  Outcome timesBought(const Json::Value& reply, const Json::Value& asked);
  Outcome shieldsBought(const Json::Value& reply);
};

inline GuildWorks& guildWorks() { return *GuildWorks::sharedManager(); }
