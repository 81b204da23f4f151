#pragma once
#include "Classes/features/gifts/recharge_campaign_manager.h"
#include "Classes/ui/lists/record_list.h"

/// A step of a campaign, with what there is for it, and the icon by which one takes it.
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

/// A campaign's tab: an icon that opens when it is chosen, and glows while there is something to take.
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
