#pragma once
#include "Classes/features/guild/buildings/upgrade.h"
#include "Classes/features/guild/guild_feature.h"

/// The price of a service for the guild. A request fills it in.
struct GuildPrice : Object {
  Ref<QZItem> price;  ///< null until the reply
  int increase = 0;   ///< by how much the limit rises
};

/// Constructing, upgrading and protecting the guild's buildings, and raising their daily limits. The functions return
/// whether a request was sent; otherwise the player is told why.
class GuildWorks final : public GuildFeature<GuildWorks> {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestToConstructBuilding(int building);

  // --- Upgrades, with materials from the warehouse
  using Upgrade = QZGuildBuildingUpgradeInfo;
  /// Requests the requirements for an upgrade. Functions that take an `Upgrade` need them.
  bool requestToUpgradeBuilding(Upgrade& info);
  /// If the warehouse has changed meanwhile, nothing is upgraded, and `info` gets a new `question`.
  bool _requestBuildingUpgrade(Upgrade& info);
  /// Starts the upgrade after the player has accepted the changed conditions.
  bool _requestBuildingUpgradeConditional(const Upgrade& info);
  /// Upgrades the building at once for its price.
  bool _requestBuildingUpgradeDone(const Upgrade& info);
  /// Requests the price for finishing a running upgrade.
  bool requestToDoneBuildingUpgrades(int building, GuildPrice& price);
  /// Finishes a running upgrade for `price`.
  bool _requestBuildingUggradingDone(int building, const GuildPrice& price);

  // --- Raising a daily limit for all members
  bool requestBuyIncreasePriceAccordingBuildingID(int building, GuildPrice& price);
  bool requestToBuyIncreaseAccordingBuildingID(int building, const GuildPrice& price);

  /// Buys two shields, which protect construction during attacks.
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
