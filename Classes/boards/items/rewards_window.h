#pragma once
#include "Classes/items/lists/item_data_source.h"
#include "Classes/ui/windows/alert_layer.h"

class QZGiftCell;

/// Things that are given for the same reason, and what that is.
struct RewardGroup {
  std::string caption;
  QZItemDataSource::Items items;
};

/// A small window with what can be won somewhere, or what has been won.
///   showOver(*this, createRewardsWindow(level.getDrops(), "通关可得"));
///   showOver(*this, createRewardsWindow({{"击杀BOSS", forBoss}, {"副本完成", forAll}}, "接力副本奖励"));
class QZCampaignRewardsLayer : public QZAlertLayer {
 public:
  using QZAlertLayer::init;
  /// Groups without things don't show.
  bool init(const std::vector<RewardGroup>& groups, std::string_view caption, bool showDetail);

  /// False: the player has got them, and the window of each says what this very one has.
  void setIsPreview(bool preview);
  /// Nobody knows yet how many.
  void hideAmounts();

 private:
  std::vector<Ref<QZGiftCell>> cells_;
};

/// With `showDetail` it says how far they have been improved.
inline QZCampaignRewardsLayer* createRewardsWindow(const std::vector<RewardGroup>& groups,
                                                   std::string_view caption = {}, bool showDetail = false) {
  return make<QZCampaignRewardsLayer>(groups, caption, showDetail);
}
inline QZCampaignRewardsLayer* createRewardsWindow(const QZItemDataSource::Items& items, std::string_view caption = {},
                                                   bool showDetail = false) {
  return createRewardsWindow({{"", items}}, caption, showDetail);
}
