#pragma once
#include "Classes/boards/gifts/campaign_rows.h"
#include "Classes/ui/boards/full_board.h"

class TitleList;

/// The campaigns that run now: their titles, and at the right what the chosen one asks of the player and gives him.
class QZCampaignBoardLayer final : public FullBoard {
 public:
  static QZCampaignBoardLayer* create() { return make<QZCampaignBoardLayer>(); }
  bool init() override;
  void loadLayerResources() override;
  void onEnter() override;

 private:
  void update();
  void show(int index);
  void tapped(CampaignRowCell* cell, int element);
  void claim(const QZCampaignTargetInfo& target, const std::string& code);

  Ref<TitleList> titles_;
  Ref<RecordList<CampaignRowCell>> content_;
  int shown_ = 0;  // a target of the campaign in view
};
