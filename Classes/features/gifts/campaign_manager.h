#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/features/gifts/campaign_info.h"
#include "Classes/features/kept.h"

/// The campaigns that run now, and what the player gets out of them.
class QZCampaignManager final : public Feature<QZCampaignManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// False when the list of the last hour will do: it only looks how far he has come since.
  bool fetchCampaignList();
  /// The server has counted something for them: the next look asks it.
  void expire() { kept_.expire(); }
  const std::vector<QZCampaignInfo>& getCampaigns() const { return campaigns_; }
  /// He has changed: those that he has finished go.
  void updateAllCampaignState();

  /// Why he can't have it now, or nothing. Some want a code that he has read somewhere.
  std::string whyNotClaim(const QZCampaignTargetInfo& target, const std::string& code) const;
  bool claimTargetRewards(const QZCampaignTargetInfo& target, const std::string& code);

 private:
  Outcome listReceived(const Json::Value& reply);
  Outcome claimed(const Json::Value& reply, const Json::Value& asked);

  std::vector<QZCampaignInfo> campaigns_;
  Kept kept_;
};

inline QZCampaignManager& campaigns() { return *QZCampaignManager::sharedManager(); }
