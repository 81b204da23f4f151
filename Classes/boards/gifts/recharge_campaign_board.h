#pragma once
#include "Classes/boards/gifts/recharge_campaign_cells.h"
#include "Classes/ui/boards/full_board.h"

/// What a campaign says of itself, and its steps.
class QZRechargeCampaingnContentLayer : public Node {
 public:
  static QZRechargeCampaingnContentLayer* create() { return make<QZRechargeCampaingnContentLayer>(); }
  bool init() override;
  void show(const QZRechargeCampaignInfo& campaign);
  int getType() const { return shown_; }  ///< of the campaign in view; -1 = none yet
  void onTap(Callback<QZRechargeCampaignRewardCell*, int> tapped) { list_->onTap(std::move(tapped)); }

 private:
  Ref<RecordList<QZRechargeCampaignRewardCell>> list_;
  Ref<Node> words_;
  int shown_ = -1;
};

/// The campaigns that reward who buys points: a tab for each.
class QZRechargeCampaignBoardLayerVer2 final : public GoldBoard {
 public:
  static QZRechargeCampaignBoardLayerVer2* create() { return make<QZRechargeCampaignBoardLayerVer2>(); }
  bool init() override;
  void loadLayerResources() override;
  void onEnter() override;

 private:
  void update();
  void show(int type);
  void tapped(QZRechargeCampaignRewardCell* cell, int element);
  void claim(const QZRechargeCampaignItem& pack);
  void recharge(Object*);

  Ref<RecordList<RechargeCampaignTabCell>> tabs_;
  Ref<QZRechargeCampaingnContentLayer> content_;
};
