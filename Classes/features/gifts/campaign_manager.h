#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/features/gifts/campaign_info.h"
#include "Classes/features/kept.h"

/// The current campaigns and their rewards.
class QZCampaignManager final : public Feature<QZCampaignManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns false if the cached list is still valid. Then only the progress is updated.
  bool fetchCampaignList();
  /// Makes the next fetch ask the server, because the progress has changed there.
  void expire() { kept_.expire(); }
  const std::vector<QZCampaignInfo>& getCampaigns() const { return campaigns_; }
  /// Updates the state of all targets, and removes finished campaigns.
  void updateAllCampaignState();

  /// Returns why the reward can't be claimed, or an empty string. Some campaigns need a code that the player types.
  std::string whyNotClaim(const QZCampaignTargetInfo& target, const std::string& code) const;
  bool claimTargetRewards(const QZCampaignTargetInfo& target, const std::string& code);

 private:
  Outcome listReceived(const Json::Value& reply);
  Outcome claimed(const Json::Value& reply, const Json::Value& asked);

  std::vector<QZCampaignInfo> campaigns_;
  Kept kept_;
};

inline QZCampaignManager& campaigns() { return *QZCampaignManager::sharedManager(); }
