/*
 * Draws the two kinds of cells on the recharge campaign board: a step with its rewards and claim
 * icon, and a campaign's tab. Both take their pictures from one table by campaign type and leave
 * out what depends on it if the type is unknown. Each update removes the children and builds the
 * cell again, so nothing is carried over from the former record. The element numbers given to the
 * buttons are what the board's tap handlers receive.
 */
#include "Classes/boards/gifts/recharge_campaign_cells.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

using Info = QZRechargeCampaignInfo;

/// The pictures for a campaign, by its type.
const struct Look {
  const char *corner, *closed, *opened, *words;
} kLooks[] = {
    {"", "icon_treasure_close.png", "icon_treasure_opened.png", "text_recharge_current.png"},
    {"cell_title_left_top_first.png", "icon_treasure_close.png", "icon_treasure_opened.png", "text_recharge_first.png"},
    {"cell_title_left_top_accumlation.png", "icon_bag.png", "icon_stack_of_jwel.png", "text_recharge_accumulation.png"},
    {"cell_title_left_top_single.png", "icon_red_bag_closed.png", "icon_red_bag_opened.png", "text_recharge_once.png"}};

// Returns null for a type outside the table, such as -1, and callers must test for that. The
// table's order has to follow the types' numbers, because the type is the index.
const Look* lookOf(int type) { return Info::CURRENT <= type && type <= Info::SINGLE ? &kLooks[type] : nullptr; }

constexpr float kSmall = .77f;

}  // namespace

// --- A step of a campaign

void QZRechargeCampaignRewardCell::_updateInfo() {
  removeAllChildren();
  const QZRechargeCampaignItem& pack = getData();
  showRewards(pack.rewards);
  lay(*this, {{text(pack.title, {11, kLightBrown}), at(kTopLeft, 4, -4).by(kTopLeft)}});
  showClaim(pack);
}

/// Shows up to four rewards. If there are more, a button in the fourth place opens the list of all.
void QZRechargeCampaignRewardCell::showRewards(const std::vector<Ref<QZItem>>& rewards) {
  constexpr size_t kPlaces = 4;
  constexpr float kGap = 13;
  // Four rewards are all shown. Of five only three are, because the fourth place goes to the
  // button.
  const size_t shown = rewards.size() > kPlaces ? kPlaces - 1 : rewards.size();
  // Gives the centre of place i, counted from the left, using the scaled size. For a cell 50 wide,
  // place 2 is at 19.25 + 2 * (38.5 + 13) = 122.25.
  const auto placeOf = [](size_t i, const Node& cell) {
    const Size size = cell.getContentSize() * kSmall;
    return at(size.width / 2 + (size.width + kGap) * static_cast<float>(i), size.height / 2).by(kCentre);
  };
  for (size_t i = 0; i < shown; ++i) {
    QZGiftCell* cell = QZGiftCell::create(rewards[i]);
    cell->showImprovements();
    cell->setScale(kSmall);
    lay(*this, {{cell, placeOf(i, *cell)}});
  }
  if (shown == rewards.size()) return;
  Node* ground = picture("gift_cell_bg.png");
  const Place place = placeOf(shown, *ground);
  auto* all = QZSingleButton::createWithDarkenSelectedEffect(VIEW_ALL, ground, picture("icon_view_all.png"));
  all->setScale(kSmall);
  lay(*this, {{element(all), place}});
}

void QZRechargeCampaignRewardCell::showClaim(const QZRechargeCampaignItem& pack) {
  const Look* look = lookOf(pack.campaignType);
  if (!look) return;
  const Place place = at(kBottomRight, -29, 24).by(kCentre);
  const bool isClaimed = pack.state == QZRechargeCampaignItem::CLAIMED;
  // The element only tells claimed from unclaimed. A step that is still out of reach also reports
  // CLAIM, and the board sorts it out by the state.
  auto* claim = QZSingleButton::createWithDarkenSelectedEffect(
      isClaimed ? CLAIMED : CLAIM, picture(isClaimed ? look->opened : look->closed), nullptr);
  claim->setGray(isClaimed);
  lay(*this, {{element(claim), place}});
  const bool isReady = pack.state == QZRechargeCampaignItem::CLAIMABLE;
  // A claimable step shows its closed picture, so the glow is made from that one.
  if (isReady) lay(*this, {{glowOf(look->closed), place}});
  Label* words = text(isClaimed ? "已领取" : isReady ? "领取" : "未达成", {11, kWhite});
  words->setOutline(TextOutline{{80, 37, 5}, 1});
  lay(*this, {{words, at(kBottomRight, -29, 7)}});
}

// --- The tab of a campaign

void RechargeCampaignTabCell::_updateInfo() {
  removeAllChildren();
  const Look* look = lookOf(getData().type);
  if (!look) return;
  const char* icon = isChosen() ? look->opened : look->closed;
  Node* ground = picture("bg_cell_gold.png");
  Node* tab = Node::create();  // taller than the background: a text hangs below it
  // Passes the tab's colour on to its children, so that the darkening on a tap reaches the
  // background and the text.
  tab->setCascadeColorEnabled(true);
  tab->setContentSize({ground->getContentSize().width, kHeight});
  lay(*ground, {{picture(icon), at(kCentre, 0, -5)}});
  // Tests the first character, so a type whose corner name is empty gets no picture there.
  if (*look->corner) lay(*ground, {{picture(look->corner), at(kTopLeft, 11, -14)}});
  lay(*tab, {{ground, at(kTop).by(kTop)}, {picture(look->words), at(kBottom, 0, 21).by(kTop)}});
  if (isChosen()) lay(*this, {{picture("cell_belt_right_corner.png"), at(86, 22).by(kBottomLeft)}});
  lay(*this, {{element(QZSingleButton::createWithDarkenSelectedEffect(0, tab, nullptr)), at(56, kHeight / 2)}});
  // Only a tab that isn't chosen glows, so icon is the closed picture here.
  if (getData().glows && !isChosen()) lay(*this, {{glowOf(icon), at(kTopLeft, 56, -34).by(kCentre)}});
}
