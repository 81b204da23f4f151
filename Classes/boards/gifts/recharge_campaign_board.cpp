/*
 * Registers the board of recharge campaigns, with tabs at the left and the page of one campaign
 * beside them. Entering it fetches the campaigns; update then rebuilds the tabs and picks the
 * campaign to show, and show fills the page and marks its tab. Taps on the page's steps come back
 * to the board, which opens a list of rewards, shows a tip or claims. A successful claim runs
 * update again, so the tabs' glow and the steps follow the new state.
 */
#include "Classes/account/player.h"
#include "Classes/app/game_states.h"
#include "Classes/boards/gifts/recharge_campaign_cells.h"
#include "Classes/boards/items/rewards_window.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/texts/underline_label.h"

using namespace ui;
using Info = QZRechargeCampaignInfo;

namespace {

/// The page of a campaign: its description, and its steps with their rewards.
class QZRechargeCampaingnContentLayer : public Node {
 public:
  static QZRechargeCampaingnContentLayer* create() { return make<QZRechargeCampaingnContentLayer>(); }
  bool init() override;
  void show(const QZRechargeCampaignInfo& campaign);
  int getType() const { return shown_; }  ///< type of the campaign in view, -1 = none yet
  // Hands the callback on to the list, which exists only after init has run.
  void onTap(Callback<QZRechargeCampaignRewardCell*, int> tapped) { list_->onTap(std::move(tapped)); }

 private:
  Ref<RecordList<QZRechargeCampaignRewardCell>> list_;
  // The scrollable description. It is built anew for each call of show and replaces the one
  // before.
  Ref<Node> words_;
  int shown_ = -1;
};

/// The campaigns that reward players for buying points, with a tab for each.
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

const Board registration({.kind = BOARD_RECHARGE_CAMPAIGN,
                          .create = QZRechargeCampaignBoardLayerVer2::create,
                          .sign = "btn_recharge_campaign.png",
                          .isOpen = [](std::string*) { return player().isRechargeEventOpen(); }});

// Indexed by campaign type, so the order must match the types' numbers, from 0 to 3. The initial
// -1 of the page must not get here.
constexpr const char* kNames[] = {"限时充值活动 ", "首次充值活动 ", "累积充值活动 ", "单笔充值活动 "};

}  // namespace

// --- The page of a campaign

bool QZRechargeCampaingnContentLayer::init() {
  constexpr Size kSize{330, 240}, kList{305, 160};
  setContentSize(kSize);
  list_ = RecordList<QZRechargeCampaignRewardCell>::create(kList);
  lay(*this, {{patch("frm_bg_sec.png", kSize), at(kCentre)}, {list_, at(14, 8)}});
  return true;
}

void QZRechargeCampaingnContentLayer::show(const Info& campaign) {
  constexpr Size kView{290, 62};
  Node* page = Node::create();
  Label* words = text(campaign.description, {.size = 12, .width = kView.width, .align = HorizontalAlignment::left});
  // The page is at least as high as the view: a text 30 high gives 62, one of 150 gives 150 and
  // can be scrolled. The text hangs from the top, so a short one doesn't sink to the bottom.
  page->setContentSize({kView.width, std::max(kView.height, words->getContentSize().height)});
  lay(*page, {{words, at(kTopLeft).by(kTopLeft)}});
  if (qzIsWebAddress(campaign.url)) {
    // The link copies the address, because a tap can come long after the campaign passed to this
    // method has changed or gone.
    Node* link = createLink("活动详情", [url = campaign.url](Object*) { qzOpenWebView(url, nullptr); });
    lay(*page, {{link, at(kTopRight).by(kTopRight)}});
  }
  replaceChild(*this, words_, QZScrollView::createForReading(kView, page), at(23, 171));
  list_->show(campaign.packs);
  // exchange stores the new type and returns the old one, so the list goes to its top only when
  // another campaign comes into view. From -1 to 1 it scrolls; showing 1 again after a claim keeps
  // the player's place.
  if (std::exchange(shown_, campaign.type) != campaign.type) list_->showTop();
}

// --- The board with its tabs

void QZRechargeCampaignBoardLayerVer2::loadLayerResources() {
  loadResources("interface/layers/layer_recharge_campaign_ver2/layer_recharge_campaign_ver2.plist");
}

bool QZRechargeCampaignBoardLayerVer2::init() {
  constexpr Size kTabs{124, 246};
  if (!GoldBoard::init()) return false;
  tabs_ = RecordList<RechargeCampaignTabCell>::create(kTabs);
  tabs_->onTap([this](RechargeCampaignTabCell* cell, int) { show(cell->getData().type); });
  content_ = QZRechargeCampaingnContentLayer::create();
  content_->onTap({this, &QZRechargeCampaignBoardLayerVer2::tapped});
  // Stays hidden until show finds a campaign, so that without one no empty page is seen.
  content_->setVisible(false);

  Node* buy = picture("btn_right_corner_recharge.png");
  const Size corner = buy->getContentSize();
  // Half the picture's size inwards from the corner, so that its edges meet the board's: a picture
  // of 80 by 60 has its centre at (-40, 30). The glow uses the same place.
  const Place place = at(kBottomRight, -corner.width / 2, corner.height / 2);
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(1, buy, nullptr,
                                                                {this, &QZRechargeCampaignBoardLayerVer2::recharge});
  lay(*this, {{picture("title_recharge_campaign.png"), at(kCentre, 0, 160).by(kTop)},
              {tabs_, atDesign(4, 20)},
              {content_, atDesign(128, 25)},
              {button, place},
              {glowOf("btn_right_corner_recharge.png", 2), place}});
  return true;
}

void QZRechargeCampaignBoardLayerVer2::onEnter() {
  GoldBoard::onEnter();
  springOpen(*this);
  // callNow has update run even if no request goes out, so the tabs get filled in that case too.
  askThen(
      *this, [] { return rechargeCampaigns().fetchAllRechargeCampaigns(); },
      {this, &QZRechargeCampaignBoardLayerVer2::update}, IfNothingSent::callNow);
}

/// Updates the tabs and the page. The types FIRST, ACCUMULATED and SINGLE always have a tab, CURRENT only while there
/// is such a campaign.
void QZRechargeCampaignBoardLayerVer2::update() {
  std::vector<RechargeCampaignTab> tabs;
  for (const int type : {Info::FIRST, Info::ACCUMULATED, Info::SINGLE, Info::CURRENT})
    if (type != Info::CURRENT || rechargeCampaigns().getRechargeCampaignInfoByType(type))
      tabs.push_back({type, rechargeCampaigns().hasAnyRechargeCampaignRewardClaimable(type)});
  // Must come before show, which looks up the tab to mark among these records.
  tabs_->show(tabs);
  const auto& all = rechargeCampaigns().getCampaigns();
  // The campaign in view stays if it still exists. Otherwise the first of the list is taken, as on
  // the first call, when the type is -1. If there are none at all, FIRST is passed on, and show
  // answers with its tip.
  const int shown = content_->getType();
  const bool stays = rechargeCampaigns().getRechargeCampaignInfoByType(shown);
  show(stays ? shown : all.empty() ? Info::FIRST : all.front().type);
}

/// Shows the campaign of a type. If there is none, shows a tip and keeps the campaign in view.
void QZRechargeCampaignBoardLayerVer2::show(int type) {
  const Info* campaign = rechargeCampaigns().getRechargeCampaignInfoByType(type);
  // Returns before choose, so a tap on a tab without a campaign leaves the former tab marked.
  if (!campaign) return showTip("当前还没有 " + std::string(kNames[type]));
  content_->setVisible(true);
  content_->show(*campaign);
  const auto& tabs = tabs_->getRecords();
  const auto tab = std::ranges::find(tabs, type, &RechargeCampaignTab::type);
  // The list wants a position, not a type. With tabs for FIRST, ACCUMULATED and SINGLE, the type
  // SINGLE gives 2; a type without a tab gives -1.
  tabs_->choose(tab == tabs.end() ? -1 : static_cast<int>(tab - tabs.begin()));
}

void QZRechargeCampaignBoardLayerVer2::tapped(QZRechargeCampaignRewardCell* cell, int element) {
  const QZRechargeCampaignItem& pack = cell->getData();
  // The order matters: the full list of rewards can be opened in any state of the step. Only a tap
  // on the claim icon gets as far as the check of the state.
  if (element == QZRechargeCampaignRewardCell::VIEW_ALL)
    showOver(*this, createRewardsWindow(pack.rewards, {}, true));
  else if (element == QZRechargeCampaignRewardCell::CLAIMED)
    showTip("您已经领取过这个奖励了哦，亲～ ");
  else if (pack.state == QZRechargeCampaignItem::OUT_OF_REACH)
    showTip("您还不能领取这个奖励哦，亲～");
  else
    claim(pack);
}

void QZRechargeCampaignBoardLayerVer2::claim(const QZRechargeCampaignItem& pack) {
  // The step belongs to the tapped cell, and update refills the cells. The handler of the answer
  // therefore uses only the board.
  ask(
      *this, [&] { return rechargeCampaigns().acquireRechargeCampaignReward(pack); },
      [this](const QZError* error) {
        if (!error) update();
      });
}

void QZRechargeCampaignBoardLayerVer2::recharge(Object*) {
  // Holds the board while it closes itself, since the call below may drop the last other
  // reference.
  const Ref<Object> held = this;
  closeClicked(nullptr);
  gameStates().switchToBoard(BOARD_RECHARGE);
}
