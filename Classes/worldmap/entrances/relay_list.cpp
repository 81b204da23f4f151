/*
 * Lists the running relays of one level and lets the player join one, look at its rewards or
 * create another. Entering the window requests the list, and show() turns the answer into rows,
 * with an empty record in front that stands for creating a relay. A cell switches its buttons
 * according to whether its record is empty, and tapped() turns the button's tag into a reward
 * window or a request to enter. A failed entry leads back to the request, so the rows are renewed.
 */
#include "Classes/worldmap/entrances/relay_list.h"

#include <algorithm>

#include "Classes/boards/items/rewards_window.h"
#include "Classes/levels/relay/relays.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/values/percent_bar.h"

using namespace ui;

// Makes one captioned group for each kind that has items, taking the captions in order. The check
// against the end keeps `caption` from being read past the list; kinds beyond that are left out.
// If no group remains, the title says that there is nothing to receive.
QZCampaignRewardsLayer* createRelayRewards(const RelayRewards& rewards, std::initializer_list<const char*> captions) {
  std::vector<RewardGroup> groups;
  const auto* caption = captions.begin();
  for (const auto& [kind, items] : rewards)
    if (!items.empty() && caption != captions.end()) groups.push_back({*caption++, items});
  return createRewardsWindow(groups, groups.empty() ? "您在当前关卡无可领取的奖励！" : "接力副本奖励");
}

using Cell = QZSubCopyProgressListTableCell;

void Cell::build() {
  constexpr Size kBar{55, 12}, kButton{55, 22};
  constexpr float kSmaller = .85f;
  const auto add = [&](int tag, const char* plate, const char* title, float x) {
    Node* words = picture(title);
    words->setScale(kSmaller);
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(tag, patch(plate, kButton, {8, 8}), words);
    button->setLabelOffset({0, 2});
    button->useDesaturationDisableEffect(true);
    lay(*this, {{element(button), at(kLeft, x)}});
    return button;
  };
  lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 2}), at(kCentre)},
              {number_ = text("", {12}), at(kLeft, 10).by(kLeft)},
              {creator_ = text("", {12}), at(kLeft, 36).by(kLeft)},
              {bar_ = QZPercentBar::createWithSpriteBg(kBar), at(kLeft, 152).by(kCentre)},
              {percent_ = text("", {11}), at(kLeft, 152)},
              {time_ = text("", {12}), at(kLeft, 186).by(kLeft)}});
  challenge_ = add(CHALLENGE, "tab_active_bg_green.png", "btn_text_challenge.png", 268);
  // Shares its position with create_ below. _updateInfo() shows one of the two and hides the
  // other.
  rewards_ = add(REWARDS, "tab_active_bg_orange.png", "btn_text_lookup_gift.png", 325);
  create_ = add(CREATE, "tab_active_bg_blue.png", "btn_text_create.png", 325);
}

// A cell can change between an open relay and the create row, so visibility and colour are set in
// both directions each time.
void Cell::_updateInfo() {
  const auto& relay = getData();
  bar_->setVisible(relay.has_value());
  challenge_->setVisible(relay.has_value());
  rewards_->setVisible(relay.has_value());
  create_->setVisible(!relay);
  percent_->setColor(relay ? kWhite : kBrown);  // the text is on top of the bar
  relay ? showOpen(*relay) : showNew();
}

// Overwrites the texts that an open relay may have left in this cell. The countdown gets a
// function that ignores the time, so the label keeps its dashes.
void Cell::showNew() {
  number_->setString("--");
  creator_->setString("------");
  percent_->setString("--");
  countDown(*time_, 0, [](time_t) { return std::string("--:--:--"); });
}

void Cell::showOpen(const QZSubCopyProgressInfo& relay) {
  // Clamping keeps the bar within its range and the text short: the longest, "100.00%", fits
  // easily into 16 characters. A progress of 37.5 gives "37.50%" and a bar value of .375.
  const double percent = std::clamp(relay.progressPercentage.raw(), 0., 100.);
  char words[16];
  std::snprintf(words, sizeof words, "%.2f%%", percent);
  number_->setString(std::to_string(getIndex()));
  creator_->setString(relay.creatorName);
  percent_->setString(words);
  bar_->setPercent(static_cast<float>(percent / 100));
  // The button is enabled if at least one kind of reward has items, so an open relay without
  // rewards can't open an empty window.
  rewards_->setEnabled(std::ranges::any_of(relay.rewardsMap, [](auto& kind) { return !kind.second.empty(); }));
  countDown(*time_, relay.progressExpireTime,
            [](time_t left) { return left > 0 ? qzConvertSeceondsToStringFormat3(left) : "已过期"; },
            {this, &Cell::expired});
}

bool QZSubCopyDetailListBoardLayer::init(const QZGameCopyInfo& relay) {
  constexpr Size kWindow{440, 290}, kList{360, 200};
  if (!QZAlertLayer::init(kWindow, {})) return false;
  relay_ = relay;
  // The headings must line up with the columns that Cell::build() places inside the list. The list
  // starts at x 40, so the creator at 36 in the cell appears at 76, just like its heading. Moving
  // a column means changing both.
  const struct {
    const char* words;
    float x;
  } heads[] = {{"编号", 45}, {"创建者", 76}, {"进度", 180}, {"剩余时间", 224}};
  for (const auto& [words, x] : heads) lay(*getBackground(), {{text(words, {12}), at(x, 248).by(kLeft)}});
  lay(*getBackground(), {{count_ = text("副本上限", {12}), at(400, 248).by(kRight)},
                         {list_ = RecordList<Cell>::create(kList), at(40, 36)}});
  list_->onTap({this, &QZSubCopyDetailListBoardLayer::tapped});
  return true;
}

void QZSubCopyDetailListBoardLayer::onEnter() {
  QZAlertLayer::onEnter();
  requestProgressData();
}

// Used on entering the window and after a failed attempt to enter a relay. The rows change when
// the answer has arrived.
void QZSubCopyDetailListBoardLayer::requestProgressData() {
  ui::askThen(*this, [this] { return relays().requestReceiveSubCopylist(relay_.levelID); },
              {this, &QZSubCopyDetailListBoardLayer::show});
}

void QZSubCopyDetailListBoardLayer::show() {
  const auto& open = relays().getProgresses();
  // Starts with one empty record, the create row, so the list has a row even if no relay is open.
  // Three open relays give four rows, while the count shows 3.
  std::vector<std::optional<QZSubCopyProgressInfo>> rows(1);
  rows.insert(rows.end(), open.begin(), open.end());
  count_->setString("副本数量：" + std::to_string(open.size()) + "/" + std::to_string(relay_.progressUpperLimit));
  list_->show(rows);
}

void QZSubCopyDetailListBoardLayer::tapped(Cell* cell, int element) {
  const auto& relay = cell->getData();
  // The rewards button is visible just for an open relay, so the record has a value here.
  if (element == Cell::REWARDS)
    showOver(*this, createRelayRewards(relay->rewardsMap, {"击杀BOSS后可获得的奖励", "副本完成后可获得的奖励"}));
  else
    enter(relay ? relay->progressID.raw() : 0);
}

/// If entering fails, updates the list, since another player may have entered before.
void QZSubCopyDetailListBoardLayer::enter(int progressID) {
  ui::ask(
      *this, [&] { return relays().enter(relay_, progressID); },
      [this](const QZError* error) {
        if (error) requestProgressData();
      });
}
