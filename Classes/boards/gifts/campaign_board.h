#pragma once
#include "Classes/boards/gifts/campaign_rows.h"
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

class TitleList;

/// The campaigns that run now: their titles, and at the right what the chosen one asks of the player and gives him.
class QZCampaignBoardLayer final : public QZSelfControlResourcesLayer, public QZBoardProtocol {
 public:
  static QZCampaignBoardLayer* create() { return make<QZCampaignBoardLayer>(); }
  bool init() override;
  void loadLayerResources() override;
  void onEnter() override;
  void closeClicked(Object*) override { removeFromParent(); }

 private:
  void update();
  void show(int index);
  void tapped(CampaignRowCell* cell, int element);
  void claim(const QZCampaignTargetInfo& target, const std::string& code);

  Ref<TitleList> titles_;
  Ref<RecordList<CampaignRowCell>> content_;
  int shown_ = 0;  // a target of the campaign in view
};
