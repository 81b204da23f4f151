/*
 * Draws the rows of a campaign's page. A record is a variant: a campaign becomes the description
 * row, and a target becomes a row of fixed height with a text or a prompt, and a button picked by
 * its state. The description row is measured by building the same column of texts that is later
 * drawn, so both uses must go through columnOf. _updateInfo rebuilds a row from nothing, and a
 * typed code can be read from a row only while its prompt exists.
 */
#include "Classes/boards/gifts/campaign_rows.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/prompt_box.h"

using namespace ui;

namespace {

using T = QZCampaignTargetInfo;

constexpr float kTargetHeight = 43, kRim = 5;
constexpr Color kDark{50, 7, 0};

/// The texts about a campaign, stacked downwards from the node's position.
struct Column {
  Ref<Node> node = Node::create();
  // Distance from the node's position down to the top of the next line. It includes the rim below
  // the last line, so it also serves as the column's full height: one line of 20 gives 5 + 20 + 5
  // = 30.
  float depth = 5;

  void add(Node* line, float x = kRim) {
    lay(*node, {{line, at(x, -depth).by(kTopLeft)}});
    depth += line->getContentSize().height + kRim;
  }
  // Adds nothing if the words are empty, so a missing time leaves no gap. The words share the
  // caption's line and are shrunk to the width beside it: a caption 70 wide puts them at x = 80
  // and leaves 282 - 80 - 5 = 197.
  void add(const char* caption, const std::string& words) {
    if (words.empty()) return;
    Label *head = text(caption, {14, kDark}), *label = text(words, {14});
    const auto [width, height] = head->getContentSize();
    const float x = kRim + width + kRim;
    shrinkTo(*label, CampaignRowCell::kView.width - x - kRim);
    lay(*node, {{label, at(x, -depth - height / 2).by(kLeft)}});
    // Comes last because it moves depth on, while the words above need the depth of this same
    // line.
    add(head);
  }
};

Column columnOf(const QZCampaignInfo& campaign) {
  constexpr float kWidth = 272;
  Column column;
  Label* title = text(campaign.title, {16, kDark});
  shrinkTo(*title, CampaignRowCell::kView.width - 2 * kRim);
  column.add(title, (CampaignRowCell::kView.width - boxOf(*title).size.width) / 2);
  column.add("活动时间： ", campaign.eventTime);
  column.add("领取时间： ", campaign.rewardTime);
  if (campaign.desc.empty()) return column;
  column.add(text("活动描述： ", {14, kDark}));
  column.add(text(campaign.desc, {.width = kWidth, .align = HorizontalAlignment::left}));
  return column;
}

Node* headOfRewards() { return text("活动奖励： ", {14, kDark}); }
float heightOfRewards() { return headOfRewards()->getContentSize().height + 2 * kRim; }

/// Returns the height of the page's first row. It fills at least the space that the targets leave free.
float heightOf(const QZCampaignInfo& campaign) {
  const float targets = static_cast<float>(campaign.targets.size());
  const float own = columnOf(campaign).depth + (targets > 0 ? heightOfRewards() : 0);
  // Three targets leave 260 - 3 * 43 = 131, and a lower description row is stretched to that. With
  // seven the rest is -41, so the row's own height wins.
  return std::max(own, CampaignRowCell::kView.height - targets * kTargetHeight);
}

/// A button for targets in a certain state.
struct TargetButton {
  int state, element;
  const char* words;
  float scale = 1;
  bool needsRewards = true;
};
constexpr TargetButton kTargetButtons[] = {
    {T::UNMET, CampaignRowCell::REWARDS, "btn_text_reward.png"},
    {T::CLAIMABLE, CampaignRowCell::CLAIM, "btn_text_claim.png"},
    {T::OPENS_PAGE, CampaignRowCell::OPEN, "btn_text_open.png", 1, false},
    {T::WANTS_CODE, CampaignRowCell::CLAIM, "btn_text_exchange.png", .8f, false},
    {T::EXCHANGEABLE, CampaignRowCell::CLAIM, "btn_text_exchange.png", .8f, false}};

}  // namespace

float CampaignRowCell::heightFor(const Record& row) {
  const auto* campaign = std::get_if<QZCampaignInfo>(&row);
  return campaign ? heightOf(*campaign) : kTargetHeight;
}

int CampaignRowCell::idOf(const Record& row) {
  const auto* target = std::get_if<QZCampaignTargetInfo>(&row);
  return target ? target->eid : 0;
}

std::string CampaignRowCell::getEditBoxInputText() const { return code_ ? code_->getTyped() : std::string(); }

void CampaignRowCell::_updateInfo() {
  removeAllChildren();
  // The reference would otherwise keep the removed box, and a row that now shows another record
  // would still return its text.
  code_ = nullptr;
  std::visit([this](const auto& what) { show(what); }, getData());
}

void CampaignRowCell::show(const QZCampaignInfo& campaign) {
  const auto [width, height] = getContentSize();
  // Must follow the same condition as heightOf, which reserves this strip below the plate for the
  // rewards heading.
  const float foot = campaign.targets.empty() ? 0 : heightOfRewards();
  lay(*this, {{patch("frm_board_substrate.png", {width, height - foot}), at(kTop).by(kTop)},
              {columnOf(campaign).node, at(kTopLeft)}});
  if (foot > 0) lay(*this, {{headOfRewards(), at(kRim, kRim).by(kBottomLeft)}});
}

void CampaignRowCell::show(const QZCampaignTargetInfo& target) {
  constexpr float kWords = 142;  // room for the text, left of the button
  lay(*this, {{picture("frm_target_bg.png"), at(kCentre)}});
  if (target.state == T::WANTS_CODE) {
    addPrompt(target);
  } else {
    Label* words = text(target.text, {14});
    shrinkTo(*words, kWords);
    lay(*this, {{words, at(kLeft, 26, 0).by(kLeft)}});
  }
  addButton(target);
}

void CampaignRowCell::addButton(const QZCampaignTargetInfo& target) {
  constexpr Size kButton{85, 30};
  const Place place = at(kRight, -kButton.width / 2 - 21, 1).by(kCentre);
  // The table has no entry for CLAIMED, so after drawing these pictures the method returns at the
  // test below without a button.
  if (target.state == T::CLAIMED)
    lay(*this, {{picture("btn_common_mono.png"), place}, {picture("btn_text_claimed.png"), place}});
  const auto row = std::ranges::find(kTargetButtons, target.state, &TargetButton::state);
  if (row == std::end(kTargetButtons) || (row->needsRewards && target.rewardItems.empty())) return;
  QZSingleButton* act = element(QZSingleButton::createWithDarkenSelectedEffect(
      row->element, patch("btn_common_light_orange_m.png", kButton), picture(row->words)));
  act->setScale(row->scale);
  lay(*this, {{act, place}});
}

void CampaignRowCell::addPrompt(const QZCampaignTargetInfo& target) {
  constexpr Size kBox{158, 23};
  constexpr size_t kSigns = 32;
  // The box gets a pointer into hint_, so the text is stored first. _updateInfo has already
  // dropped the former box when this assignment replaces its text.
  hint_ = target.text;
  code_ = PromptBox::create(kBox, {.hint = hint_.c_str(), .signs = kSigns, .frame = "chat_input_bg.png"});
  lay(*this, {{code_, at(kLeft, 26, 0).by(kLeft)}});
}
