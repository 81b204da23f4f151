/*
 * Shows an island with its yield, its holder and the remaining time, and lets the player snatch it
 * or give it up. The window opens either with a known island or with the id of an occupant whose
 * island must be searched for first. onEnter starts the matching request, and the answers lead to
 * update, which rebuilds the whole content from island_. While time remains, each update also
 * schedules the next refresh.
 */
#include "Classes/boards/islands/island_window.h"

#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/taoism_badge.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

// The panels fill the frame's width of 452: margins of 16, 110 for the yield, a gap of 10 and 300
// for the right column. On the right, 130 for the holder, a gap of 10 and 70 for the output equal
// the yield's height of 210.
constexpr Size kFrame{452, 256}, kYieldSize{110, 210}, kOutputSize{300, 70}, kHolderSize{300, 130};
constexpr const char* kNothing = "无";

/// Returns an amount with its unit, such as "300仙气".
std::string amountOf(const QZItem* item, const QZFairyIslandInfo& island) {
  // The item gives only the amount. The unit is the name of the island's output, so that must
  // exist whenever an item is passed.
  return item ? std::to_string(item->getAmount()) + island.getIslandOutPut()->getName() : kNothing;
}

std::string lossOf(const QZFairyIslandInfo& island) {
  // After 3 occupations in a row and a weariness of 15, this gives "连续占3次受到伤害提高15%".
  const int times = island.getContinuousOccupyCount();
  return times ? "连续占" + std::to_string(times) + "次受到伤害提高" + std::to_string(island.getWeariness()) + "%"
               : kNothing;
}

/// Adds a line with a caption and a value, such as "预计获得总量：300仙气".
void layLine(Node& panel, const char* caption, Label* value, float x, float y) {
  // The value follows the caption's right end, so captions of different lengths need no positions
  // of their own. Passing a label lets the caller change it later, as the countdown does.
  auto* words = text(caption, {12});
  lay(panel, {{words, at(x, y).by(kLeft)}, {value, rightOf(words, 0)}});
}
void layLine(Node& panel, const char* caption, const std::string& value, float x, float y) {
  layLine(panel, caption, text(value, {12}), x, y);
}

}  // namespace

void QZFairyIslandInfoLayer::loadLayerResources() {
  loadResources("interface/scenes/scene_snatch_world_map/scene_snatch_world_map.plist");
  loadResources("interface/role_avatar/role_avatar.plist");
}

// Draws the data already known, so the window has content while onEnter's refresh is under way. A
// null island makes the creation fail.
bool QZFairyIslandInfoLayer::init(QZFairyIslandInfo* island) {
  if (!island || !initWithFrameSize(kFrame)) return false;
  island_ = island;
  update(nullptr);
  return true;
}

// Leaves island_ null, which is how onEnter knows that it has to search. Only this way of opening
// creates loading_.
bool QZFairyIslandInfoLayer::init(int occupantId, const std::string& name) {
  if (!initWithFrameSize(kFrame)) return false;
  occupantId_ = occupantId, occupantName_ = name;
  lay(getWindowNode(), {{loading_ = text("仙岛信息获取中，请稍后...", {15}), at(kCentre)}});
  return true;
}

void QZFairyIslandInfoLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  // Once a search has found an island, entering again refreshes that island instead of searching
  // anew.
  island_ ? refresh() : search();
}

// --- Requests to the server

void QZFairyIslandInfoLayer::search() {
  ask(
      *this, [this] { return snatchWars().requestFairyIslandInfoByOccupantID(occupantId_); },
      [this](const QZError* error) { searched(error); });
}

void QZFairyIslandInfoLayer::searched(const QZError* error) {
  // An error is shown as the occupant holding no island. An answer without an error but also
  // without an island is shown as a failed search. In both cases island_ stays null and the
  // message remains.
  island_ = error ? nullptr : snatchWars().getRidSearchedIsland();
  if (!island_)
    return loading_->setString(error ? occupantName_ + "暂未占领仙岛，请稍后再来～" : "复仇仙岛信息获取失败");
  loading_->setVisible(false);
  update(nullptr);
}

/// Requests the island again, since its holder or its reward may have changed.
void QZFairyIslandInfoLayer::refresh(float) {
  // island_ isn't replaced here; update reads the same object again. After an error it draws the
  // data at hand but leaves out the buttons.
  ask(
      *this, [this] { return snatchWars().requestFairyIslandInfoByIslandNumber(island_->getIslandNumber()); },
      [this](const QZError* error) { update(error); });
}

// --- Contents of the window

void QZFairyIslandInfoLayer::update(const QZError* error) {
  // Needs island_ to be set. The new content is complete as a separate node before it takes the
  // place of the old one, so repeated updates don't pile up.
  auto* content = Node::create();
  content->setContentSize(kFrame);
  const std::string title = QZFairyIslandInfo::keyOf(island_->getIslandType());
  auto* output = patch("frm_board_substrate.png", kOutputSize);
  auto *item = picture("item_common_bg.png"),
       *thing =
           QZSprite::create("interface/items/" + std::to_string(island_->getIslandOutPut()->getIdentify()) + ".png");
  // Keeps this text if the island has no end time; otherwise the countdown at the end takes over
  // the label.
  auto* left = text(kNothing, {12});
  lay(*item, {{thing, at(kCentre)}});
  lay(*output, {{item, at(kLeft, 32, 0).by(kCentre)}});
  layLine(*output, "每小时可获得：", amountOf(island_->getIslandOutPut(), *island_), 66, 54);
  layLine(*output, "剩余占领时间：", left, 66, 35);
  layLine(*output, "预计获得总量：", amountOf(island_->getProspectiveReward(), *island_), 66, 16);
  // From here on content_ is the new node. The panels and addButtons are laid on it, so they have
  // to come after this step.
  replaceChild(getWindowNode(), content_, content, at(kCentre).by(kCentre));
  lay(*content_, {{picture(title + "_island_title.png"), at(kTop, 0, -4)},
                  {createYield(), at(16, 20).by(kBottomLeft)},
                  {output, at(kBottomRight, -16, 160).by(kBottomRight)},
                  {createHolder(), at(kBottomRight, -16, 20).by(kBottomRight)}});
  if (!error) addButtons();
  // Despite its name, getRestTime gives a moment in server time, not a duration: countHours
  // subtracts the current time from it. A value of 0 starts neither countdown nor refresh.
  if (const long until = island_->getRestTime()) countDown(*left, until), countHours();
}

/// Schedules the next refresh. The reward grows every hour, and after the last hour the island is free.
void QZFairyIslandInfoLayer::countHours() {
  constexpr long kHour = 3600;
  const long left = island_->getRestTime() - qzGetServerNow();
  // update can run several times within an hour, so the earlier timer is dropped before a new one
  // is set.
  unschedule(&QZFairyIslandInfoLayer::refresh);
  // With 7500 seconds left, 7500 % 3600 = 300, so the refresh comes after 301 seconds, just past
  // the full hour. The extra second also keeps the delay above 0 when exactly whole hours are
  // left. Once the time is over, nothing more is scheduled.
  if (left > 0) scheduleOnce(&QZFairyIslandInfoLayer::refresh, static_cast<float>(left % kHour + 1));
}

Node* QZFairyIslandInfoLayer::createYield() const {
  const QZFairyIslandInfo& island = *island_;
  auto* panel = patch("frm_board_substrate.png", kYieldSize);
  auto* building = picture("swm_build_" + std::to_string(island.getIslandType()) + "_3.png");
  building->setScale(1.5f);
  lay(*panel, {{building, at(kCentre, 0, 20)}, {text(island.getIslandName(), {13}), at(kCentre, 0, -45)}});
  const std::string gathers = QZFairyIslandInfo::keyOf(island.getIslandType());
  // If the animation can't be created, the panel shows the building without it.
  if (auto* gathering = QZSkeletonAnimation::create("skeleton/collect_" + gathers + ".json")) {
    gathering->setAnimation("work", true);
    gathering->setScale(1.2f);
    lay(*panel, {{gathering, at(kCentre, 0, 5)}});
  }
  return panel;
}

Node* QZFairyIslandInfoLayer::createHolder() const {
  const QZFairyIslandInfo& island = *island_;
  const bool isMonster = island.getOccupantType() == QZFairyIslandInfo::HELD_BY_MONSTER;
  auto *panel = patch("frm_board_substrate.png", kHolderSize), *plate = patch("item_common_bg.png");
  plate->setScale(1.3f);
  auto* face =
      picture(isMonster ? "enemy_avatar_common.png" : "avatar_" + std::to_string(island.getOccupantDataID()) + ".png");
  if (isMonster) face->setScale(.7f);
  auto* path = TaoismBadge::create(isMonster ? 0 : island.getTaoismType());
  path->setScale(.45f);
  lay(*plate, {{face, at(kCentre)}, {path, at(kTopRight, -6, -6)}});
  const std::string power = isMonster ? "???" : std::to_string(island.getOccupantFightPower());
  lay(*panel, {{text("占领权", {12}), at(42, 119)},
               {plate, at(42, 82).by(kCentre)},
               {text(island.getOccupantName(), {10}), at(42, 49)},
               {text("战斗力:" + power, {10}), at(42, 36)}});
  layLine(*panel, "连占损耗：", lossOf(island), 84, 118);
  // Both amounts may be missing, and amountOf then shows "无".
  layLine(*panel, "当前奖励：", amountOf(island.getCurrentReward(), island), 84, 103);
  layLine(*panel, "抢夺损失：", amountOf(island.getCurrentSnatchLoss(), island), 84, 88);
  lay(*panel, {{text("已有占领的仙岛， 在抢夺胜利后会自动放弃并获取已有奖励，抢夺失败则没有影响",
                     {.size = 12, .color = kRed, .width = 208, .align = HorizontalAlignment::left}),
                at(84, 55).by(kLeft)}});
  return panel;
}

void QZFairyIslandInfoLayer::addButtons() {
  enum { SNATCH, GIVE_UP };
  Node* way;
  // Checked before the number of attempts, so that the player can still give up an island when no
  // attempts are left for the day. Other islands get the snatch button only while attempts remain,
  // and a text otherwise.
  if (island_->getOccupantType() == QZFairyIslandInfo::HELD_BY_PLAYER) {
    way = button(GIVE_UP, "btn_common_orange_m.png", "btn_text_receive_and_give_up.png",
                 {this, &QZFairyIslandInfoLayer::askToGiveUp}, {.titleOffset = {0, 2}, .asWide = true});
    way->setScale(.75f);
  } else if (snatchWars().getLeftSnatchCount() > 0)
    way = button(SNATCH, "btn_common_green_s_2.png", "btn_text_snatch.png", {this, &QZFairyIslandInfoLayer::snatch},
                 {.titleOffset = {0, 2}});
  else
    way = text("今日抢夺次数已用完", {12});
  // The button or the text takes the same place, on the lower part of the holder's panel, so it
  // has to be laid after that panel.
  lay(*content_, {{way, at(kBottomRight, -110, 38).by(kCentre)}});
}

// --- Actions of the player

/// Tries to take the island. Refreshes after a refusal, since the holder may have changed.
void QZFairyIslandInfoLayer::snatch(Object*) {
  ask(
      *this, [this] { return snatchWars().requestStartSnatchFairyIsland(island_); },
      [this](const QZError*) { update(nullptr); });
}

void QZFairyIslandInfoLayer::askToGiveUp(Object*) {
  // Giving up ends the occupation, so the request is sent only after the player has confirmed.
  confirm("确认领取奖励并放弃当前占领的仙岛吗？", {this, &QZFairyIslandInfoLayer::giveUp}, 16);
}

void QZFairyIslandInfoLayer::giveUp() {
  // The request names no island, unlike the one for snatching. Afterwards the window is drawn
  // again with its buttons, whether or not the request succeeded.
  ask(
      *this, [] { return snatchWars().requestReceiveRewardAndQuitIsland(); },
      [this](const QZError*) { update(nullptr); });
}
