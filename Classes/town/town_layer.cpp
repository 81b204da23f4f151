/*
 * Turns a tap on the ground into a walk of the player's hero and marks its goal. `touchBegan`
 * converts the tap to map space, moves it to solid ground, limits it to the map and lets `aimAt`
 * replace the goal if there is something to visit. The arrow and the bubble are created once at
 * the start, then only shown, hidden and moved. Gates are kept in a list, to be found by index or
 * by the place touched.
 */
#include "Classes/town/town_layer.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/world/portals/portal.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

/// The drawing order: the arrow covers all characters except the player's hero, and the bubble covers everything.
enum Z { ARROW = 1, BUBBLE = 320 };

}  // namespace

QZTownLayer* QZTownLayer::createWithLevelData(const QZLevelData* level) {
  return makeWith<QZTownLayer>([&](QZTownLayer& town) { return town.initWithLevelData(level); });
}

bool QZTownLayer::initWithLevelData(const QZLevelData* level) {
  setEarthBelow(0);  // the ground ends at the edge of the window here
  if (!QZGameLayer::initWithLevelData(level)) return false;
  setSafeCameraMarginHorizontalCoeff(.5f);
  arrow_ = createArrow();
  bubble_ = createBubble();
  // Needs both marks to exist, since it changes each of them.
  hideMarks();
  addGameNodeToTown(arrow_, ARROW);
  addGameNodeToTown(bubble_, BUBBLE);
  return true;
}

// --- Walking

bool QZTownLayer::touchBegan(Touch* touch) {
  const Ref<QZRoleObj> hero(getRoleInTown());
  if (!hero) return true;
  constexpr float kRunning = 2.4f;
  constexpr QZRegionMargin kWhole{.left = 32, .right = 32};  // keeps the hero completely on the map
  const Point touched = convertScreenPosToMapSpace(touch->getLocationIn(*this));
  Point goal = positionLimiter(groundBelow(touched), {}, kWhole);
  // Comes after the limiter, so a goal set by `aimAt` is used as it is.
  const bool talks = aimAt(touched, goal);
  // Only x is compared: a tap straight above the hero counts as arrived and starts no walk.
  if (goal.x == hero->getPosition().x) {
    handleRoleReachDestination();
    return true;
  }
  hero->movingWithDestination(goal, hero->getPaceLength() * kRunning);
  hero->setStateInTown(QZRoleObj::RUNNING);
  setArrowVisiableAndRunAction(true, goal);
  // When `aimAt` has found something, its bubble must stay visible during the walk.
  if (!talks) setBubbleVisiableAndRunAction(false);
  return true;
}

/// Returns the place if it is on the ground. Otherwise returns the ground below it, but not below the hero's height.
Point QZTownLayer::groundBelow(Point place) const {
  // Example with a step of 32 and the hero at 24: a place at 100 over empty space goes to 68, 36
  // and then 24. `std::max` returns exactly `lowest`, so the comparison with `!=` ends the loop. A
  // place below the hero that isn't solid is raised to 24 at once.
  const float step = mapSizeInTiles().height, lowest = getRoleInTown()->getPosition().y;
  while (!isMapPostitionSoild(place, false) && place.x >= 0 && place.y != lowest)
    place.y = std::max(place.y - step, lowest);
  return place;
}

void QZTownLayer::handleRoleReachDestination() { hideMarks(); }

// --- Gates

void QZTownLayer::addPortals(const QZLevelData& level) {
  for (const unsigned id : level.portals) {
    const auto* record = gameData().getData<QZPortalData>(id);
    // An id without a record takes no place in `portals_`, so indexes count only the gates that
    // were made.
    if (!record) continue;
    QZPortal* portal = make<QZPortal>(record, nullptr, nullptr);
    portal->addSpriteToTown(this);
    portal->awake();
    portals_.emplace_back(portal);
  }
}

Point QZTownLayer::getPortalPosByIndex(int index) const {
  // A negative index becomes a huge unsigned number, so one comparison rejects it along with those
  // past the end.
  const auto at = static_cast<size_t>(index);
  return at < portals_.size() ? portals_[at]->getPosition() : Point{};
}

Rect QZTownLayer::getPortalBoxInWorld(int index) const {
  constexpr Size kSign{76, 44};
  // The arrow's parent supplies the map's coordinates, so the arrow must have been added already.
  // For a gate at (200, 60) the sign starts at (162, 164) in the map.
  return {arrow_->getParent()->toWorld(getPortalPosByIndex(index) + Point{-kSign.width / 2, 104}), kSign};
}

QZPortal* QZTownLayer::getPortalTouched(Point place) const {
  // The light at the portal's bottom and the sign above it are included.
  for (const auto& portal : portals_)
    if (Rect{portal->getPosition() - Point{45, 40}, {90, 210}}.contains(place)) return portal;
  return nullptr;
}

// --- Marks

void QZTownLayer::hideMarks() {
  setArrowVisiableAndRunAction(false);
  setBubbleVisiableAndRunAction(false);
}

Node* QZTownLayer::createArrow() {
  Node* mark = Node::create();
  QZSprite *arrow = picture("town_arrows.png"), *halo = picture("town_halo.png");
  const float half = arrow->getContentSize().width / 2;
  arrow->setAnchorPoint({0, 0});
  // With the anchor in the corner, minus half the width centres the arrow on the mark's position.
  arrow->setPosition(-half, 0);
  arrow->runAction(act::forever(act::sequence({act::moveTo(.4f, {-half, 8}), act::moveTo(.4f, {-half, 0})})));
  halo->setScale(.2f);
  // Growing and fading both take .8 seconds and reset in no time, so the halo is invisible when it
  // jumps back to its small size. Change both durations together.
  halo->runAction(act::forever(act::sequence({act::scaleTo(.8f, 1.2f), act::scaleTo(0, .2f)})));
  halo->runAction(act::forever(act::sequence({act::fadeOut(.8f), act::fadeIn(0)})));
  mark->addChild(halo, 0);
  mark->addChild(arrow, 1);
  return mark;
}

Node* QZTownLayer::createBubble() {
  constexpr float kBlink = .3f, kApart = 5;
  QZSprite* bubble = picture("town_bubble.png");
  bubble->setAnchorPoint({0, 0});
  for (const int dot : {0, 1, 2}) {
    QZSprite* point = picture("town_point.png");
    lay(*bubble, {{point, at(kCentre, kApart * static_cast<float>(dot - 1), 3)}});
    // The middle dot stays lit. The outer ones swap every .3 seconds: the left one starts visible,
    // the right one hidden.
    if (dot == 1) continue;
    if (dot == 2) point->setVisible(false);
    Action* first = dot == 0 ? act::hide() : act::show();
    Action* second = dot == 0 ? act::show() : act::hide();
    point->runAction(act::forever(act::sequence({act::wait(kBlink), first, act::wait(kBlink), second})));
  }
  return bubble;
}

void QZTownLayer::setArrowVisiableAndRunAction(bool visible, Point place) {
  arrow_->setVisible(visible);
  // Also set when hiding; without a place the mark goes to (0, 0).
  arrow_->setPosition(place);
}

void QZTownLayer::setBubbleVisiableAndRunAction(bool visible, Point place) {
  bubble_->setVisible(visible);
  bubble_->setPosition(place);
}
