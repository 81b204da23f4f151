/*
 * Fills a list cell for one level, and can do so again for another: show drops the old children,
 * then builds the part with rewards if expanded, and the bar. `time_` is null for levels without
 * time limits; it decides between stars and times, and whether the level can be locked.
 * `elements_` keeps the buttons by their tags for getElementBoxInWorld.
 */
#include "Classes/worldmap/sub_level_list_cell.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/levels/level_manager.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kBar{413, 42};
constexpr unsigned kStars = 5;

}  // namespace

void QZSubLevelListCell::show(const ListedLevel& listed, bool unfolded) {
  level_ = listed.level;
  time_ = listed.time;
  removeAllChildren();
  // Comes before the parts are laid out, since their places are relative to the cell's edges.
  setContentSize(unfolded ? kUnfolded : kFolded);
  // Without this, a cell that was expanded before would still report a box for its old button to
  // enter.
  elements_.clear();
  if (unfolded) addRewards();
  addBar();
}

void QZSubLevelListCell::addBar() {
  const int id = getSubLevelId();
  Node* plate = patch(level_->elite ? "btn_list_item_elite.png" : "btn_list_item_s.png", kBar);
  elements_[BAR] = element(QZSingleButton::createWithScalingSelectedEffect(BAR, plate, nullptr, {}, .96f));
  // The texts lie in a node above the button, not inside it, so its scaling and grey affect the
  // plate alone.
  Node* bar = Node::create();
  bar->setContentSize(kBar);
  lay(*bar, {{text(levels().getSubLevelName(level_), {15}), at(kLeft, 35).by(kLeft)}});
  elements_[BAR]->setGray(isLocked());
  // The bulb marks levels that can be entered and haven't been passed today.
  if (!isLocked() && !levels().isSubLevelPassedToday(id)) {
    Node* bulb = picture("icon_bulb.png");
    bulb->setScale(.6f);
    lay(*bar, {{bulb, at(kLeft, 10).by(kLeft)}});
  }
  time_ ? addTimes(*bar) : addStars(*bar);
  lay(*this, {{elements_[BAR], at(kTop, 0, -22)}, {bar, at(kTop, 0, -22).by(kCentre), kNoTag, 1}});
}

void QZSubLevelListCell::addStars(Node& bar) {
  constexpr float kFirst = 262, kApart = 30;
  const unsigned active = levels().getSubLevelStarsCount(getSubLevelId());
  // With 3 stars, places 0 to 2 are golden and 3 and 4 show the background.
  for (unsigned i = 0; i < kStars; ++i)
    lay(bar, {{picture(i < active ? "icon_golden_star.png" : "icon_golden_star_bg.png"),
               at(kLeft, kFirst + kApart * static_cast<float>(i))}});
}

void QZSubLevelListCell::addTimes(Node& bar) {
  // `time_` must contain this level, as its entry is used at once.
  const auto& entry = *time_->find(getSubLevelId());
  const int remaining = timeLimits().getTimeLimitLevelRemainTimes(getSubLevelId());
  const std::string left = "次数:" + std::to_string(remaining) + "次";
  Node *when = text(time_->getTimeString(), {11}), *times = text(left + "  " + entry.desc, {11});
  lay(bar, {{when, at(kLeft, 200, 8).by(kLeft)}, {times, at(kLeft, 200, -8).by(kLeft)}});
}

/// Only levels with time limits are listed while they can't be entered.
bool QZSubLevelListCell::isLocked() const {
  // Without `time_` the answer is false and isSubLevelLocked isn't asked, so this is no general
  // test for locked levels.
  return time_ && (!time_->getIsOpen() || levels().isSubLevelLocked(getSubLevelId()));
}

/// Returns a text with the price of an entry; empty if entries never cost anything.
std::string QZSubLevelListCell::price() const {
  // A free entry comes before the price, even if the level has one. An amount of 0 or an unknown
  // ticket gives the empty text.
  if (levels().getFreeEntries(getSubLevelId()) > 0) return "本次免费";
  const int amount = level_->enter_cost_num;
  const QZItem* ticket = amount > 0 ? createPreviewItemByID(level_->enter_cost_id) : nullptr;
  return ticket ? "需要" + ticket->getName() + "×" + std::to_string(amount) : "";
}

void QZSubLevelListCell::addRewards() {
  // The part below the bar: 195 - 45 = 150.
  const float height = kUnfolded.height - kFolded.height;
  Node* sheet = patch("frm_board_substrate.png", {kUnfolded.width - 8, height});
  Node* title = text("", {13});
  if (levels().canGoOnFightingInLevel(getSubLevelId()))
    static_cast<Label*>(title)->setString("继续挑战");
  else
    title = picture("text_enter_level.png");
  elements_[ENTER] =
      element(QZSingleButton::createWithDarkenSelectedEffect(ENTER, picture("btn_common_light_orange_m.png"), title));

  elements_[ENTER]->useDesaturationDisableEffect(true);
  // A locked level can still be expanded to see its rewards, but not entered.
  elements_[ENTER]->setEnabled(!isLocked());

  constexpr Size kReward{80, 64};
  Node* rewards = Node::create();
  float width = 0;
  for (const int id : level_->drop) {
    QZGiftCell* cell = QZGiftCell::createByID(id);
    // Skipped ids leave no gap, because the width grows only after a cell was added. Three cells
    // have their centres at 40, 120 and 200, and a width of 240.
    if (!cell) continue;
    lay(*rewards, {{cell, at(width + kReward.width / 2, kReward.height / 2)}});
    width += kReward.width;
  }
  const float room = kUnfolded.width - 40;
  rewards->setContentSize({width, kReward.height});
  // The view is as narrow as its content, up to 413 - 40 = 373. Four rewards take 320 and fit;
  // five take 400 and must be scrolled.
  auto* view = QZScrollView::create({std::min(width, room), kReward.height}, rewards);
  view->setDirection(ScrollView::Direction::horizontal);
  view->setBounceableIfNecessary();
  lay(*sheet, {{text("有概率获得:", {14}), at(kTopLeft, 14, -15).by(kLeft)},
               {view, at(16, 54)},
               {elements_[ENTER], at(kBottom, 0, 27)},
               {text(price(), {12}), at(kBottom, 52, 29).by(kLeft)}});
  lay(*this, {{sheet, at(kBottom).by(kBottom)}});
}

Rect QZSubLevelListCell::getElementBoxInWorld(int element) const {
  const auto button = elements_.find(element);
  return button == elements_.end() ? Rect() : boxOnStage(*button->second->getCore());
}
