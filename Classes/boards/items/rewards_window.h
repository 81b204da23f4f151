#pragma once
#include "Classes/items/lists/item_data_source.h"
#include "Classes/ui/windows/alert_layer.h"

/// A small window with what can be won somewhere, or what has been won.
///   showOver(*this, createRewardsWindow(level.getDrops(), "通关可得"));
class QZCampaignRewardsLayer : public QZAlertLayer {
 public:
  using QZAlertLayer::init;
  bool init(const QZItemDataSource::Items& items, std::string_view caption, bool showDetail);

  /// False: the player has got them, and the window of each says what this very one has.
  void setIsPreview(bool preview);

 private:
  Ref<Node> grid_;
};

/// With `showDetail` it says how far they have been improved.
inline QZCampaignRewardsLayer* createRewardsWindow(const QZItemDataSource::Items& items, std::string_view caption = {},
                                                   bool showDetail = false) {
  return make<QZCampaignRewardsLayer>(items, caption, showDetail);
}
