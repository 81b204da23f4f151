#include "Classes/boards/gifts/campaign_board.h"

#include "Classes/boards/items/rewards_window.h"
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/title_list.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

namespace {

const Board entered({.kind = BOARD_CAMPAIGN, .create = QZCampaignBoardLayer::create, .sign = "btn_campaign.png"});

/// By which it is found again when the list has changed.
int idOf(const QZCampaignInfo& campaign) { return campaign.targets.empty() ? 0 : campaign.targets.front().eid; }

}  // namespace

void QZCampaignBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_campaign_board/layer_campaign_board.plist");
}

bool QZCampaignBoardLayer::init() {
  if (!QZSelfControlResourcesLayer::init()) return false;
  director().touches().setModal(this, true);
  titles_ = TitleList::create({110, 250});
  titles_->onChoice({this, &QZCampaignBoardLayer::show});
  content_ = RecordList<CampaignRowCell>::create(CampaignRowCell::kView);
  content_->onTap({this, &QZCampaignBoardLayer::tapped});
  lay(*this, {{QZBackgroundSpr::create(), at(0, 0).by(kBottomLeft)},
              {picture("title_campaign.png"), at(kTop, 0, -25)},
              {titles_, atDesign(35, 15)},
              {content_, atDesign(160, 15)},
              {closeButton(0, {this, &QZCampaignBoardLayer::closeClicked}), at(kTopRight, -13, -15)}});
  titles_->setVisible(false);
  return true;
}

void QZCampaignBoardLayer::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  ask(
      *this, [] { return campaigns().fetchCampaignList(); },
      [this](const QZError* error) {
        if (!readOut(error)) update();
      },
      IfNothingSent::callNow);
}

void QZCampaignBoardLayer::update() {
  std::vector<Title> titles;
  for (const QZCampaignInfo& campaign : campaigns().getCampaigns())
    titles.push_back({.id = idOf(campaign), .text = campaign.title, .blinks = campaign.isHighlight()});
  titles_->setVisible(true);
  titles_->show(titles);
}

void QZCampaignBoardLayer::show(int index) {
  std::vector<CampaignRowCell::Record> rows;
  int id = 0;
  if (index >= 0) {
    const QZCampaignInfo& campaign = campaigns().getCampaigns()[static_cast<size_t>(index)];
    id = idOf(campaign);
    rows.emplace_back(campaign);
    for (const QZCampaignTargetInfo& target : campaign.targets) rows.emplace_back(target);
  }
  content_->show(rows);
  if (std::exchange(shown_, id) != id) content_->showTop();
}

void QZCampaignBoardLayer::tapped(CampaignRowCell* cell, int element) {
  const QZCampaignTargetInfo* target = cell->getTarget();
  if (!target) return;
  if (element == CampaignRowCell::REWARDS) return showOver(*this, createRewardsWindow(target->rewardItems, {}, true));
  if (element == CampaignRowCell::CLAIM) return claim(*target, cell->getEditBoxInputText());
  // The server's word alone opens no app and no file.
  if (target->url.starts_with("https://") || target->url.starts_with("http://")) qzOpenWebView(target->url, nullptr);
}

void QZCampaignBoardLayer::claim(const QZCampaignTargetInfo& target, const std::string& code) {
  if (readRefusal(campaigns().whyNotClaim(target, code))) return;
  ask(
      *this, [&] { return campaigns().claimTargetRewards(target, code); },
      [this](const QZError* error) {
        if (!readOut(error)) update();
      });
}
