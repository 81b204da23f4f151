#pragma once
#include "Classes/features/gifts/recharge_campaign_manager.h"
#include "Classes/ui/lists/record_list.h"

/// A step of a campaign: the rewards for buying a certain amount of points, and an icon to claim them.
class QZRechargeCampaignRewardCell : public RecordCell<QZRechargeCampaignItem> {
 public:
  static constexpr float kHeight = 65;
  enum Element : int { VIEW_ALL = 4, CLAIM = 5, CLAIMED = 6 };
  static int idOf(const QZRechargeCampaignItem& pack) { return pack.eventId; }

 protected:
  void _updateInfo() override;

 private:
  void showRewards(const std::vector<Ref<QZItem>>& rewards);
  void showClaim(const QZRechargeCampaignItem& pack);
};

/// A campaign's tab. Its icon looks open while the tab is selected. Otherwise the icon glows if there is a reward to
/// claim.
struct RechargeCampaignTab {
  int type;
  bool glows;
};
class RechargeCampaignTabCell : public RecordCell<RechargeCampaignTab> {
 public:
  static constexpr float kHeight = 76;
  static int idOf(const RechargeCampaignTab& tab) { return tab.type; }

 protected:
  void _updateInfo() override;
};
