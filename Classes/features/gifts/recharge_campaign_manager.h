#pragma once
#include <string>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/item.h"

/// A step of a recharge campaign, with rewards for buying a certain number of points.
struct QZRechargeCampaignItem {
  static const Fields<QZRechargeCampaignItem>& fields();
  void finish(const Json::Value& json, Problems&);

  enum State : int { OUT_OF_REACH = 0, CLAIMABLE = 1, CLAIMED = 2 };
  int eventId = 0, state = OUT_OF_REACH;
  int campaignType = 0;
  std::string title = "神秘礼包";
  std::vector<Ref<QZItem>> rewards;
};

/// A campaign with rewards for buying points.
struct QZRechargeCampaignInfo {
  static const Fields<QZRechargeCampaignInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  /// CURRENT counts all points bought within some days. There is at most one campaign of each type.
  enum Type : int { CURRENT = 0, FIRST = 1, ACCUMULATED = 2, SINGLE = 3 };
  int type = CURRENT;
  std::string description, url;
  std::vector<QZRechargeCampaignItem> packs;
};

class QZRechargeCampaignManager final : public Feature<QZRechargeCampaignManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns false if the cached data is still valid.
  bool fetchAllRechargeCampaigns();
  /// Returns the campaigns sorted by type, with CURRENT at the end.
  const std::vector<QZRechargeCampaignInfo>& getCampaigns() const { return campaigns_; }
  const QZRechargeCampaignInfo* getRechargeCampaignInfoByType(int type) const;  ///< null if there is none
  bool hasAnyRechargeCampaignRewardClaimable(int type) const;

  bool acquireRechargeCampaignReward(const QZRechargeCampaignItem& pack);

 private:
  void currentReceived(const Json::Value& reply);
  void allReceived(const Json::Value& reply);
  Outcome rewardReceived(const Json::Value& reply, const Json::Value& asked);
  void put(QZRechargeCampaignInfo campaign);
  void setState(int eventId, int state);

  std::vector<QZRechargeCampaignInfo> campaigns_;
  Kept allKept_, currentKept_;
};

inline QZRechargeCampaignManager& rechargeCampaigns() { return *QZRechargeCampaignManager::sharedManager(); }
