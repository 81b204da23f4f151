/*
 * Shows one building of a guild's town from a record of pictures, each with a group. init creates
 * the pictures hidden; groupsNow turns the building's state, shield, attack, missions and invasion
 * into a bit set, and show makes the matching groups visible. This runs with each update and after
 * a change event, and show does nothing while the set stays the same. updateBuildingInfo also
 * rewrites the billboard and celebrates a new level, for which it remembers the last state and
 * level.
 */
#include "Classes/town/guild/guild_building_sprite.h"

#include <algorithm>

#include "Classes/app/sound_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/pictures/animation.h"
#include "Classes/town/guild/guild_progress_bar.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

using S = QZGuildBuildingSprite;
using B = QZGuildBuildingInfo;
using Component = QZGuildBuildingData::QZGuildBuildingComponentData;

// The group's number is the position of its bit: SIGN is 2 and gives 4. No set built here contains
// NEVER, so show keeps its pictures hidden.
constexpr unsigned bit(int group) { return 1u << group; }

/// Visible groups of pictures for each state of the building.
constexpr unsigned kShown[] = {bit(S::ON_GROUND) | bit(S::SIGN), bit(S::ON_GROUND) | bit(S::WORKS),
                               bit(S::SIGN) | bit(S::BUILT), bit(S::SIGN) | bit(S::BUILT),
                               bit(S::BUILT) | bit(S::WORKS)};

/// Returns the animation for the bits of a component's "actions", which are combined.
Action* motionOf(int bits) {
  // Bits in one number run together, while the numbers in a component's list follow each other: 3
  // turns and floats at once, but 1 and then 2 turns first and floats afterwards.
  constexpr int kTurns = 1, kFloats = 2, kWaits = 4, kHops = 8;
  std::vector<Action*> parts;
  if (bits & kTurns) parts.push_back(act::rotateBy(.5f, 30));
  // Up 5 and down 5 cancel out, so repeating causes no drift. One round takes .8 + .2 + 1 + .2 =
  // 2.2 seconds.
  if (bits & kFloats)
    parts.push_back(act::sequence({act::moveBy(.8f, {0, 5}), act::wait(.2f), act::moveBy(1, {0, -5}), act::wait(.2f)}));
  if (bits & kWaits) parts.push_back(act::wait(.1f));
  if (bits & kHops)
    parts.push_back(act::sequence({act::moveBy(.2f, {0, 4}), act::moveBy(.2f, {0, -4}), act::wait(1.5f)}));
  return act::together(parts);
}

Node* pictureOf(const Component& part) {
  enum { EMPTY, FRAME, FILE, FRAMES };
  constexpr float kFrame = .08f;
  switch (part.img_path_type) {
    case FRAME:
      return picture(part.img_path);
    case FILE:
      return QZSprite::create(part.img_path);
    case FRAMES: {
      auto* animation = QZAnimation::create({QZAnimationDesc::create(part.img_path, part.ani_name)}, nullptr, kFrame);
      if (!animation) return Node::create();
      animation->setIfLoop(part.ani_repeat_forever);
      animation->play(0, 0);
      return animation;
    }
    default:
      return Node::create();
  }
}

/// Returns the offset from a component's position to the centre of its first frame. An animation is placed by its
/// centre, because the frames have no common size.
Point middleOf(const QZAnimation& frames, const Component& part) {
  // At width 100, scale .5 and anchor 0, the centre is 100 * .5 * .5 = 25 to the right; anchor .5
  // gives no offset.
  const Size size = frames.getBoundingBoxByFrameIndex(0).size * part.scale_x;
  return {size.width * (.5f - part.anchor_point_x), size.height * (.5f - part.anchor_point_y)};
}

Node* createPart(const Component& part) {
  Node* node = pictureOf(part);
  const auto* frames = dynamic_cast<QZAnimation*>(node);
  node->setAnchorPoint({part.anchor_point_x, part.anchor_point_y});
  node->setPosition(Point{part.pos_x, part.pos_y} + (frames ? middleOf(*frames, part) : Point{}));
  node->setScale(part.scale_x);
  std::vector<Action*> motions;
  for (const int bits : part.actions) motions.push_back(motionOf(bits));
  if (!motions.empty()) {
    Action* all = act::sequence(motions);
    node->runAction(part.action_repeat_forever ? act::forever(all) : all);
  }
  return node;
}

bool isOwnTown() { return !guilds().isVisitingOthersGuildTown(); }

}  // namespace

bool QZGuildBuildingSprite::init(const QZGuildBuildingData* record, QZGuildBuildingInfo* building) {
  if (!record) return false;
  record_ = record;
  building_ = building;
  setPosition(record->self.pos_x, record->self.pos_y);
  setScale(record->self.scale_x);
  for (const auto& part : record->component_list) {
    Node* node = createPart(part);
    // shown_ starts at 0, which stands for nothing visible, so the pictures have to start hidden
    // to match it.
    node->setVisible(false);
    node->setCascadeOpacityEnabled(true);
    addChild(node, static_cast<int>(part.zorder), part.tag);
    parts_.emplace_back(part.group_tag, node);
  }
  // Comes after the loop, because it looks for pictures by tag.
  updateBuildingInfo();
  if (building)
    observe(
        this, QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, [this](B*) { updateBuildingInfo(); }, building);
  return true;
}

void QZGuildBuildingSprite::onEnter() {
  Node::onEnter();
  scheduleUpdate();
}

void QZGuildBuildingSprite::update(float) {
  show(groupsNow());
  showWorks();
}

// --- Appearance

/// Returns whether this building announces the next attack. It does so on the day of that attack, while no building is
/// under attack.
bool QZGuildBuildingSprite::isNextTarget() const {
  // Needs a building; groupsNow returns earlier without one.
  const QZGuildInfo* guild = guilds().getGuild();
  return isOwnTown() && guild && building_->isNextInvasionTarget() && !guild->hasAnyBuildingBeingInvated() &&
         qzGetRelationshipBetweenTodayAndSpecifiedDay(guild->getMonsterInvasionInfo().invasionBeginTime, true) == 0;
}

unsigned QZGuildBuildingSprite::groupsNow() const {
  if (!building_) return kShown[B::FOUNDATION];
  // The state is an index into kShown, so the clamp keeps it within the table.
  unsigned groups = kShown[std::clamp<int>(building_->getBuildingState(), B::FOUNDATION, B::UPGRADING)];
  if (building_->isUnderProtected()) groups |= bit(SHIELD);
  if (building_->isUnderAttack()) groups |= bit(ATTACK);
  if (isNextTarget()) groups |= bit(INVASION);
  // An upgrade switches SIGN off, so no mission marks appear during it.
  const bool hasMissions = getBuildingID() == GUILD_MISSIONS && groups & bit(SIGN) && groups & bit(BUILT);
  if (hasMissions) groups |= bit(missions().isAnyGuildMissionComplete() ? MISSION_DONE : MISSION_OPEN);
  return groups;
}

void QZGuildBuildingSprite::show(unsigned groups) {
  if (groups == shown_) return;
  // True only when ATTACK is new in the set, so the alarm isn't repeated by other changes during
  // the attack.
  if (groups & ~shown_ & bit(ATTACK)) sounds().playSfx("SfxAlarm");
  shown_ = groups;
  const bool isShielded = groups & bit(SHIELD);
  for (const auto& [group, node] : parts_)
    node->setVisible(groups & bit(group) && !(isShielded && node->getTag() == UNSHIELDED));
  flash(groups & bit(ATTACK));
  if (Node* time = getChildByTag(INVASION_TIME); time && groups & bit(INVASION)) {
    time->removeAllChildren();
    // The guild can't be null here, since INVASION is only set when isNextTarget has found one.
    lay(*time, {{text(qzGetTimeStringFormat4(guilds().getGuild()->getMonsterInvasionInfo().invasionBeginTime),
                      {11, {255, 0, 0}}),
                 at(kCentre)}});
  }
}

void QZGuildBuildingSprite::flash(bool attacked) {
  constexpr int kFlash = 2;
  constexpr Color kRed{255, 130, 130}, kNormal{255, 255, 255};
  for (const Part part : {HOUSE, GROUND}) {
    Node* house = getChildByTag(part);
    if (!house) continue;
    // show calls this with each change of groups. Without the stop, flashes would pile up; without
    // the reset, one that is stopped halfway would leave a red tint.
    house->stopActionByTag(kFlash);
    house->setColor(kNormal);
    if (!attacked) continue;
    Action* flashes = act::forever(
        act::sequence({act::wait(.6f), act::tintTo(.5f, kRed), act::wait(.4f), act::tintTo(.3f, kNormal)}));
    flashes->setTag(kFlash);
    house->runAction(flashes);
  }
}

void QZGuildBuildingSprite::updateBuildingInfo() {
  // Runs before the celebration, which only fades in pictures that are already visible.
  show(groupsNow());
  updateBillboardContent();
  if (!building_) return;
  const int state = building_->getBuildingState(), level = building_->getBuildingLevel();
  // A new level only counts after work was seen here: upgrading at level 2, then built at level 3,
  // is celebrated. On the first call knownState_ is -1, so nothing is.
  const bool worked = knownState_ == B::CONSTRUCTING || knownState_ >= B::UPGRADABLE;
  if (worked && building_->isBuilt() && state != B::UPGRADING && level > knownLevel_) celebrateLevel();
  knownState_ = state, knownLevel_ = level;
}

void QZGuildBuildingSprite::updateBillboardContent() {
  Node* holder = getChildByTag(BILLBOARD_CONTENT);
  if (!holder) return;
  const int state = building_ ? building_->getBuildingState() : B::FOUNDATION;
  // The first match wins, so an attack hides the other words. Without a building there are always
  // words, so the level below is only read from an existing one. In another guild's town,
  // foundations and upgradable buildings show their level.
  const char* words = !building_                              ? "text_building_unopened.png"
                      : building_->isUnderAttack()            ? "text_building_under_attack.png"
                      : isOwnTown() && state == B::FOUNDATION ? "text_building_foundation.png"
                      : isOwnTown() && state == B::UPGRADABLE ? "text_building_upgradable.png"
                                                              : nullptr;
  constexpr float kBoard = 54;
  holder->removeAllChildren();
  Node* sign = words ? static_cast<Node*>(picture(words))
                     : text("Lv " + std::to_string(building_->getBuildingLevel()), {13, kYellow});
  shrinkTo(*sign, kBoard);
  lay(*holder, {{sign, at(kCentre)}});
}

// --- Construction

void QZGuildBuildingSprite::showWorks() {
  Node* place = getChildByTag(PROGRESS);
  if (!place || !place->isVisible()) return;
  if (!bar_) place->addChild(bar_ = QZGuildProgressBar::create());
  const float progress = building_->getUpgradeProgress();
  bar_->setPercentage(progress * 100);
  bar_->setString("剩余" + qzConvertSeceondsToStringFormat3(building_->getUpgradeTimeRemaining()));
  // A full bar doesn't end the work by itself; it only makes this ask for the newest information.
  if (progress >= 1) guilds().requestNewestBuildingInfo(guilds().getGuildVisiting(), getBuildingID());
}

void QZGuildBuildingSprite::celebrateLevel() {
  constexpr float kAppears = .4f;
  for (const auto& [group, node] : parts_)
    if (node->isVisible()) {
      node->setOpacity(0);
      node->runAction(act::fadeIn(kAppears));
    }
  auto* burst = dynamic_cast<QZAnimation*>(getChildByTag(BURST));
  if (!burst) return;
  sounds().playSfx("SfxGuildLevelUp");
  // Made visible directly, without a change of shown_. At the next change of groups, show decides
  // again by the picture's own group.
  burst->setVisible(true);
  burst->play(0, 0);
}

Rect QZGuildBuildingSprite::boxOf(Part part) const {
  const Node* node = getChildByTag(part);
  if (!node || !node->isVisible()) return {};
  const Rect box = node->getBoundingBox();
  const float scale = getScale();
  // Converts from this node's coordinates to its parent's. At position (100, 50) and scale .5, a
  // box at (20, 10) of 80 by 60 becomes one at (110, 55) of 40 by 30.
  return {getPosition() + box.origin * scale, {box.size.width * scale, box.size.height * scale}};
}
