#pragma once
#include "Classes/items/lists/item_data_source.h"
#include "Classes/ui/windows/alert_layer.h"

class QZGiftCell;

/// Rewards with a common reason, which is the caption.
struct RewardGroup {
  std::string caption;
  QZItemDataSource::Items items;
};

/// A small window with possible or received rewards.
///   showOver(*this, createRewardsWindow(level.getDrops(), "通关可得"));
///   showOver(*this, createRewardsWindow({{"击杀BOSS", forBoss}, {"副本完成", forAll}}, "接力副本奖励"));
class QZCampaignRewardsLayer : public QZAlertLayer {
 public:
  using QZAlertLayer::init;
  /// Empty groups are left out.
  bool init(const std::vector<RewardGroup>& groups, std::string_view caption, bool showDetail);

  /// False: these are items that the player has received, so their windows show their own values.
  void setIsPreview(bool preview);
  /// Use this if the amounts aren't known yet.
  void hideAmounts();

 private:
  std::vector<Ref<QZGiftCell>> cells_;
};

/// `showDetail`: shows enhancement and degree.
inline QZCampaignRewardsLayer* createRewardsWindow(const std::vector<RewardGroup>& groups,
                                                   std::string_view caption = {}, bool showDetail = false) {
  return make<QZCampaignRewardsLayer>(groups, caption, showDetail);
}
inline QZCampaignRewardsLayer* createRewardsWindow(const QZItemDataSource::Items& items, std::string_view caption = {},
                                                   bool showDetail = false) {
  return createRewardsWindow({{"", items}}, caption, showDetail);
}
