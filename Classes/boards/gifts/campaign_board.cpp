/*
 * Shows the running campaigns and lets the player claim their rewards. The manager owns the
 * campaigns; entering the board requests them, and `update` turns them into titles. A choice among
 * the titles calls `show`, which fills the right side with rows, and taps on those open the
 * rewards, claim them or follow a link. After a claim the titles are built again.
 */
#include "Classes/boards/gifts/campaign_rows.h"
#include "Classes/boards/items/rewards_window.h"
#include "Classes/features/gifts/campaign_manager.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/title_list.h"

using namespace ui;

namespace {

/// The running campaigns: their titles on the left, and the targets and rewards of the selected one on the right.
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
  int shown_ = 0;  // id of the selected campaign, see idOf
};

const Board registration({.kind = BOARD_CAMPAIGN, .create = QZCampaignBoardLayer::create, .sign = "btn_campaign.png"});

/// Returns an id that identifies a campaign after a refresh: that of its first target, since campaigns have none.
int idOf(const QZCampaignInfo& campaign) { return campaign.targets.empty() ? 0 : campaign.targets.front().eid; }

}  // namespace

void QZCampaignBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_campaign_board/layer_campaign_board.plist");
}

bool QZCampaignBoardLayer::init() {
  if (!FullBoard::init()) return false;
  titles_ = TitleList::create({110, 250});
  // This is the one way to the right side: nothing else here calls `show`, so the rows depend on
  // the title list reporting its choice.
  titles_->onChoice({this, &QZCampaignBoardLayer::show});
  content_ = RecordList<CampaignRowCell>::create(CampaignRowCell::kView);
  content_->onTap({this, &QZCampaignBoardLayer::tapped});
  lay(*this,
      {{picture("title_campaign.png"), at(kTop, 0, -25)}, {titles_, atDesign(35, 15)}, {content_, atDesign(160, 15)}});
  // Hidden until `update` has titles to put in.
  titles_->setVisible(false);
  return true;
}

void QZCampaignBoardLayer::onEnter() {
  FullBoard::onEnter();
  // With `callNow`, `update` also runs when no request is needed, or the titles would stay hidden.
  askThen(
      *this, [] { return campaigns().fetchCampaignList(); }, {this, &QZCampaignBoardLayer::update},
      IfNothingSent::callNow);
}

void QZCampaignBoardLayer::update() {
  std::vector<Title> titles;
  // The titles keep the order of the campaigns, because `show` uses the index of a title as an
  // index into the same list.
  for (const QZCampaignInfo& campaign : campaigns().getCampaigns())
    titles.push_back({.id = idOf(campaign), .text = campaign.title, .blinks = campaign.isHighlight()});
  titles_->setVisible(true);
  titles_->show(titles);
}

void QZCampaignBoardLayer::show(int index) {
  std::vector<CampaignRowCell::Record> rows;
  // Stays 0 if the index is out of range. The rows are then empty as well, which clears the right
  // side.
  int id = 0;
  const auto& all = campaigns().getCampaigns();  // completed campaigns are removed, so `index` may be too high by now
  if (0 <= index && index < std::ssize(all)) {
    const QZCampaignInfo& campaign = all[static_cast<size_t>(index)];
    id = idOf(campaign);
    // The campaign itself takes the first row and its targets follow, so one with three targets
    // fills four rows.
    rows.emplace_back(campaign);
    for (const QZCampaignTargetInfo& target : campaign.targets) rows.emplace_back(target);
  }
  content_->show(rows);
  // Scrolls up only when another campaign is selected. After a claim within the same one, the
  // player keeps his place in the list.
  if (std::exchange(shown_, id) != id) content_->showTop();
}

void QZCampaignBoardLayer::tapped(CampaignRowCell* cell, int element) {
  const QZCampaignTargetInfo* target = cell->getTarget();
  // The row of the campaign itself has no target, so a tap on it does nothing.
  if (!target) return;
  if (element == CampaignRowCell::REWARDS) return showOver(*this, createRewardsWindow(target->rewardItems, {}, true));
  if (element == CampaignRowCell::CLAIM) return claim(*target, cell->getEditBoxInputText());
  // What remains is the target's link. Text that isn't a web address is ignored.
  if (qzIsWebAddress(target->url)) qzOpenWebView(target->url, nullptr);
}

void QZCampaignBoardLayer::claim(const QZCampaignTargetInfo& target, const std::string& code) {
  // A reason against the claim is shown at once, and no request is made.
  if (showRefusal(campaigns().whyNotClaim(target, code))) return;
  askThen(*this, [&] { return campaigns().claimTargetRewards(target, code); }, {this, &QZCampaignBoardLayer::update});
}
