/*
 * Draws a mission as one tall cell, stacked from the top: stars, conditions, description,
 * progress, time, rewards and buttons. columnOf builds the stack and tracks its depth; heightFor
 * uses it to measure and _updateInfo to draw, so the height matches what is drawn. The number of
 * rewards decides where the buttons go, and addButtons picks them by the mission's state and kind.
 * Links to levels, boards and pages are followed here, while the buttons carry a MissionAction for
 * the owner of the list. playCriticalAni needs the stars of an earlier _updateInfo.
 */
#include "Classes/boards/missions/mission_content.h"

#include <algorithm>
#include <optional>

#include "Classes/account/hero_stats.h"
#include "Classes/app/game_states.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/missions/mission_kinds.h"
#include "Classes/heroes/power.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/texts/underline_label.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"

using namespace ui;

namespace {

// kRim is the margin, kBeside the x of texts next to a caption, and kFoot the strip for buttons at
// the bottom. A text at kBeside has 255 - 72 - 8 = 175 of width.
constexpr float kRim = 8, kBeside = 72, kFoot = 44;
constexpr int kStars = 100;

template <class Data>
std::string nameOf(int id) {
  const auto* record = gameData().findData<Data>(static_cast<unsigned>(id));
  return record ? record->name : "";
}

Label* line(const std::string& words, Color color = kBrown, float width = 235) {
  return text(words, {.size = 12, .color = color, .width = width, .align = HorizontalAlignment::left});
}

// --- Links to levels, boards and web pages

void followToLevel(const std::string& level) {
  const int id = std::atoi(level.c_str());
  // atoi yields 0 for text that isn't a number, so only an id with a level record is entered.
  if (gameData().findData<QZSubLevelData>(static_cast<unsigned>(id)))
    levels().enterLevel(id, 1, levels().getPreferredLevelEnterMode(id));
}
void followToBoard(const std::string& board) {
  // Needed because atoi turns other text into 0, which could pass for a kind of board. The
  // parameter is unsigned char since isdigit is undefined for most negative values.
  const bool isNumber =
      !board.empty() && std::ranges::all_of(board, [](unsigned char sign) { return std::isdigit(sign); });
  const auto kind = static_cast<BOARD_ENUM>(std::atoi(board.c_str()));
  if (isNumber && Board::admits(kind)) gameStates().switchToBoard(kind);
}
void followToPage(const std::string& address) {
  if (qzIsWebAddress(address)) qzOpenWebView(address, nullptr);
}
// Indexed by link_type. 0 stands for no link; the range check in follow keeps it, and types past
// the end, from being called.
constexpr void (*kWays[])(const std::string& link) = {nullptr, followToLevel, followToBoard, followToPage};

void follow(const QZMissionContentInfo& what) {
  if (gameStates().currentGameScene()) return showTip("关卡中不能跳转噢！");
  const int way = what.link_type;
  if (0 < way && way < std::ssize(kWays)) kWays[way](what.link_value);
}

// --- The targets of a mission

std::string wordsFor(const MissionTarget& target) {
  const auto& what = target.what;
  // Kills with 2 of 5 done and no particular enemy give "2/5  任意妖怪". A time limit of 60 gives
  // "60秒内通关", a limit of 0 just "通关".
  const std::string sum = std::to_string(target.done.raw()) + "/" + std::to_string(target.getRequired()) + "  ";
  const int limit = what.mission_value;
  switch (what.content_type) {
    case MissionTarget::KILLS:
      return sum + (what.mission_target ? nameOf<QZGameObjData>(what.mission_target) : "任意妖怪");
    case MissionTarget::LEVEL_IN_TIME:
      return sum + (limit ? std::to_string(limit) + "秒内通关" : "通关");
    default:
      return sum + "无伤通关";
  }
}

/// Creates the row of a target with its progress. The name of its level may be a link.
Node* progressOf(const MissionTarget& target) {
  constexpr float kRoom = QZMissionContentLayer::kView.width - kBeside - kRim, kGap = 5;
  const bool isKills = target.what.content_type == MissionTarget::KILLS;
  const std::string level = isKills ? "" : nameOf<QZSubLevelData>(target.what.mission_target);
  Node* row = Node::create();
  // If the level is known, "关卡" and its name in angle brackets follow the words. Otherwise "任意关卡"
  // follows them.
  Label* words = text(wordsFor(target) + (level.empty() ? "" : "关卡"), {12});
  Size size = words->getContentSize();
  lay(*row, {{words, at(0, 0).by(kBottomLeft)}});
  if (!isKills) {
    const std::string name = level.empty() ? "任意关卡" : "<" + level + ">";
    Node* link = text(name, {12});
    // Captures a copy of the target's data, so a tap doesn't depend on the target still existing.
    if (target.what.link_type) link = createLink(name, [what = target.what](Object*) { follow(what); });
    lay(*row, {{link, rightOf(words, kGap)}});
    size.width += kGap + link->getContentSize().width;
  }
  row->setContentSize(size);
  shrinkTo(*row, kRoom);
  return row;
}

// --- The time of a mission

std::string timeOf(const QZMissionItem& mission) {
  const auto time = [](time_t when, bool isKnown) { return isKnown ? qzGetTimeStringFormat1(when) : "未知"; };
  const bool isLimited = mission.getKind().isTimeLimited();
  if (mission.getMissionType() == MissionKind::STORY) return "永久有效";
  // A limited mission shows no dates before the server has sent its times. Below, its start and
  // end are judged separately, so one can be a date and the other "未知". Other kinds show both.
  if (isLimited && !mission.isTimeFromServer()) return "未知";
  return time(mission.getMissionStartTime(), !isLimited || mission.getIsMissionStartTimeFromServer()) + " - " +
         time(mission.getMissionEndTime(), !isLimited || mission.getIsMissionEndTimeFromServer());
}

/// Nodes stacked downwards from the top left corner. The cell's height is only known when all are added. Captions stand
/// beside their texts, so that the rewards and their button fit into the view.
struct Column {
  Ref<Node> node = Node::create();
  float depth = 5;
  std::optional<Point> buttonPlace;  ///< place of the buttons beside the rewards; without it, they are at the bottom

  void add(Node* thing, float x = kRim, float gap = 4) {
    lay(*node, {{thing, at(x, -depth).by(kTopLeft)}});
    depth += thing->getContentSize().height * thing->getScaleY() + gap;
  }
  /// Adds the caption of the next node, which must be added at `kBeside`.
  void caption(const char* words) { lay(*node, {{text(words, {12}), at(kRim, -depth).by(kTopLeft)}}); }
};

void addStars(Column& column, const QZMissionItem& mission) {
  constexpr float kGap = 3;
  column.caption("任务刷星： ");
  Node* stars = Node::create();
  float x = 0;
  for (int star = 1; star <= QZMissionItem::MAX_LEVEL; ++star) {
    Node* ground = picture("star_bg.png");
    if (star <= mission.getLevel()) lay(*ground, {{picture("star_" + std::to_string(star) + ".png"), at(kCentre)}});
    // The star's number is its tag, by which playCriticalAni finds it.
    lay(*stars, {{ground, at(x, 0).by(kBottomLeft), star}});
    x += ground->getContentSize().width + kGap;
  }
  constexpr float kRow = 15, kGapBelow = 12;
  stars->setContentSize({x, kRow});
  column.add(stars, kBeside, kGapBelow);
  stars->setTag(kStars);
  const bool grows = !mission.getKind().isTimeLimited();
  column.add(
      text(grows ? "星级越高，奖励越多，升一星翻一倍!" : "星级越高，奖励越多!", {.size = 10, .color = kLightBrown}));
}

void addConditions(Column& column, const QZStoryMissionItem& mission) {
  const auto add = [&](const std::string& words, bool isMet) {
    column.add(line(words + (isMet ? "  (已达成)" : "  (未达成)"), isMet ? kBrown : kRed));
  };
  column.add(text("任务条件：", {12}));
  // A required level or power of 0 means there is none, so its line is left out.
  if (const int level = mission.getRequireLevel())
    add("角色等级达到" + std::to_string(level) + "级", playerHero().getLevel() >= level);
  if (const int power = mission.getRequirePower())
    add("角色战斗力达到" + std::to_string(power), GET_CURRENT_ROLE_POWER() >= power);
  for (const int level : mission.getRequirePassLevels())
    add("通关关卡《" + nameOf<QZSubLevelData>(level) + "》", levels().isSubLevelPassed(level));
  for (const auto& [other, isDone] : mission.getRequireCompleteMission())
    add("完成任务《" + nameOf<QZMissionData>(other) + "》", isDone);
}

void addRewards(Column& column, const QZMissionItem& mission) {
  constexpr float kButtonX = 202;
  constexpr size_t kInARow = 3;
  column.caption("任务奖励： ");
  // A caption doesn't move the column down, so a text must follow it. The blank one keeps that
  // line for kinds without a note; otherwise the grid would cover the caption.
  column.add(text(mission.getMissionType() == MissionKind::WANTED ? "仙气奖励+随机物品奖励" : " ",
                  {.size = 11, .color = kLightBrown}),
             kBeside);
  std::vector<Ref<QZGiftCell>> cells;
  for (const auto& gift : mission.getMissionGiftArr()) {
    cells.emplace_back(QZGiftCell::create(gift));
    cells.back()->showImprovements();
  }
  if (mission.getAuraMax() > 0) {
    cells.emplace_back(QZGiftCell::createByID(ID_REWARD_AURA_));
    cells.back()->setGiftNumRange(mission.getAuraMin(), mission.getAuraMax());
  }
  const bool isFullRow = cells.size() == kInARow;  // smaller, to leave room for the button
  // At 62 apart, three cells would reach 8 + 186 = 194, close to the button at 202; at 50 they end
  // at 158. Four or more keep the large size, as their buttons go to the bottom.
  const float apart = isFullRow ? 50 : 62, scale = isFullRow ? .7f : .85f;
  Node* grid = Node::create();
  // Rounds up: 3 cells make one row, 4 make (4 + 2) / 3 = 2, so that grid is 2 * 62 = 124 high.
  const float rows = static_cast<float>((cells.size() + kInARow - 1) / kInARow);
  grid->setContentSize({apart * kInARow, apart * rows});
  // Must come before the grid is added, while depth is still the grid's top. Half of `apart`
  // further down is the middle of the row.
  if (cells.size() <= kInARow) column.buttonPlace = Point{kButtonX, -column.depth - apart / 2};
  for (const auto& cell : cells) cell->setScale(scale);
  for (size_t i = 0; i < cells.size(); ++i)
    lay(*grid, {{cells[i], at(kTopLeft, apart * (static_cast<float>(i % kInARow) + .5f),
                              -apart * (static_cast<float>(i / kInARow) + .5f))}});
  column.add(grid);
}

Column columnOf(const QZMissionItem& mission) {
  Column column;
  addStars(column, mission);
  const auto* story = dynamic_cast<const QZStoryMissionItem*>(&mission);
  if (story && mission.getState() == MissionState::LOCKED) addConditions(column, *story);
  column.caption("任务内容： ");
  column.add(line(mission.getMissionDesc(), kLightBrown, QZMissionContentLayer::kView.width - kBeside - kRim), kBeside);
  column.caption("任务进度： ");
  for (const MissionTarget& target : mission.getMissionTarget()) column.add(progressOf(target), kBeside);
  column.caption("任务时间： ");
  const bool isHasty = mission.getKind().isTimeLimited() && mission.isTimeFromServer();
  column.add(text(timeOf(mission), {10, isHasty ? Color{235, 0, 23} : kBrown}), kBeside);
  addRewards(column, mission);
  return column;
}

/// Returns the text in place of a button, for a state without an action.
std::string_view stateOf(const QZMissionItem& mission) {
  constexpr std::string_view kStates[] = {"任务尚未开启 ",     "", "任务已接受 ", "", "奖励已领取 ", "任务已过期 ",
                                          "任务未满足接受条件"};
  // Indexed by the state's number. One outside 0 to 6 takes the nearest end, so 9 reads entry 6.
  return kStates[std::clamp<int>(mission.getState(), 0, std::size(kStates) - 1)];
}

}  // namespace

float QZMissionContentLayer::heightFor(const Ref<QZMissionItem>& mission) {
  // Builds the whole column just to measure it. Buttons need kFoot unless they stand beside the
  // rewards: a depth of 230 with four cells gives 274, while 150 with two cells gives the minimum
  // of 200.
  const Column column = columnOf(*mission);
  return std::max(column.depth + (column.buttonPlace ? 0 : kFoot), kView.height);
}

void QZMissionContentLayer::_updateInfo() {
  const QZMissionItem& mission = *getData();
  removeAllChildren();
  const Column column = columnOf(mission);
  lay(*this, {{column.node, at(kTopLeft)}});
  stars_ = column.node->getChildByTag(kStars);
  // At the bottom, 22 is the middle of kFoot's 44, and two buttons fit side by side. Beside the
  // rewards they go one above the other.
  addButtons(mission,
             column.buttonPlace ? at(kTopLeft, column.buttonPlace->x, column.buttonPlace->y) : at(kBottom, 0, 22),
             !column.buttonPlace);
}

void QZMissionContentLayer::addButtons(const QZMissionItem& mission, const Place& place, bool besideEachOther) {
  using S = MissionState;
  const int type = mission.getMissionType(), state = mission.getState();
  const auto buttonFor = [this](MissionAction tag, const char* frame, const char* title) {
    return element(QZSingleButton::createWithDarkenSelectedEffect(tag, patch(frame, {90, 32}), picture(title)));
  };
  // Doesn't depend on the buttons below, so it has its own place near the stars. It also appears
  // on a locked mission.
  if (mission.getLevel() < QZMissionItem::MAX_LEVEL && state != S::CLAIMED && state != S::EXPIRED)
    lay(*this,
        {{buttonFor(UPGRADE, "btn_common_light_orange_m.png", "btn_upgrade_level.png"), at(kTopLeft, 202, -16)}});
  const auto moved = [&](float side) {  // the place of one of two buttons
    // Side 1 is right or lower, -1 left or upper. Buttons are 90 by 32, so 100 between their
    // centres leaves 10 across, and 36 leaves 4 down.
    const Point way = besideEachOther ? Point{50 * side, 0} : Point{0, -18 * side};
    return Place{place.spot, place.offset + way};
  };
  const bool canBeBought = getData()->getKind().isDaily() || type == MissionKind::WANTED;
  // One of these branches runs. An accepted mission that can't be finished by paying gets the
  // text. For a wanted one the button moves aside, to leave room for PASS.
  if (state == S::ACCEPTABLE)
    lay(*this, {{buttonFor(ACCEPT, "btn_common_green_s.png", "btn_text_accept_mission.png"), place}});
  else if (state == S::COMPLETED)
    lay(*this, {{buttonFor(CLAIM, "btn_common_orange_s.png", "btn_text_claim_mission.png"), place}});
  else if (state == S::ACCEPTED && canBeBought)
    lay(*this, {{buttonFor(AT_ONCE, "btn_common_green_s.png", "btn_compelt_immediately.png"),
                 type == MissionKind::WANTED ? moved(1) : place}});
  else
    lay(*this, {{text(stateOf(mission), {12}), place}});
  if (state == S::ACCEPTED && type == MissionKind::WANTED)
    lay(*this, {{buttonFor(PASS, "btn_common_green_s.png", "btn_text_pass_mission.png"), moved(-1)}});
}

// Flashes up to count + 1 stars, as `count` leaves out the first. With start 2 and count 2 these
// are stars 3, 4 and 5, after 0.2, 0.8 and 1.4 seconds. The four frames take 0.4 seconds, so a
// flash ends before the next begins.
void QZMissionContentLayer::playCriticalAni(int start, int count) {
  constexpr float kFrame = .1f, kNext = .6f, kFirst = .2f;
  std::vector<SpriteFrame*> frames;
  for (int i = 0; i < 4; ++i)
    frames.push_back(spriteFrames().find("frm_mission_critical_" + std::to_string(i) + ".png"));
  for (int i = 0; i <= count; ++i) {
    Node* star = stars_->getChildByTag(start + i + 1);
    if (!star) return;
    QZSprite* flash = picture("frm_mission_critical_0.png");
    flash->setScale(2);
    flash->setVisible(false);
    flash->runAction(act::sequence({act::wait(kFirst + kNext * static_cast<float>(i)), act::show(),
                                    act::animate(Animation::create(frames, kFrame)), act::removeSelf()}));
    lay(*star, {{flash, at(kCentre), 0, 1}});
  }
}
