/*
 * Moves a bullet in a straight line towards its destination and lets terrain, the view's edge or
 * its launcher change that. Each tick of `movingSchedule` computes the next place in `fly`, runs
 * the terrain and edge tests, and only then moves the bullet. The tests stop a flight by clearing
 * the destination, which the next tick notices. A delegate hears of each contact and may change
 * the stop settings or end the bullet during the call.
 */
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/movable_spr.h"

// Flight of bullets. Terrain and the edge of the picture can stop them.

void QZBulletObj::movingSchedule(float seconds) {
  if (!getSprite() || velocity_ == Point{} || !hasDestination()) return stopMoving();
  fly(seconds);
}

void QZBulletObj::fly(float seconds) {
  Point next = position_ + velocity_ * nominalFrames(seconds);
  // The product is zero or negative once the step reaches or passes the destination. From x = 0
  // with destination 10, a step to 12 gives (10 - 12) * 10 = -20, so the bullet is put on 10
  // instead of overshooting.
  const bool arrives = (destination_ - next).dot(destination_ - position_) <= 0;
  if (arrives) next = destination_;
  // Must come before `setPosition`: a test that returns true has placed, stopped or ended the
  // bullet, and moving it now would undo that.
  if (testTerraTestIfNeccessary(next) || testEdgeTestIfNeccessary()) return;
  setPosition(next);
  if (arrives) arrived();
}

void QZBulletObj::arrived() {
  stopMoving();
  if (QZBulletDelegate* delegate = getBulletDelegate()) delegate->bulletReachDestination(this);
}

void QZBulletObj::flyOn(float seconds) {
  constexpr float kFarEnough = 1e4;  // in seconds; an endless flight would have no valid destination
  // The destination acts as the timer: it lies as far ahead as the bullet flies in that time, so
  // `fly` calls `arrived` when the time is up.
  setDestinationPosition(position_ + velocity_ * nominalFrames(std::min(seconds, kFarEnough)));
  startMoving();
}

Point QZBulletObj::turned(Point way, float degrees) {
  const Point turn = Point::direction(degrees);
  return {way.x * turn.x - way.y * turn.y, way.x * turn.y + way.y * turn.x};
}

bool QZBulletObj::testTerraTestIfNeccessary(Point next) {
  const QZGameLayer* layer = getGameLayer();
  if (!layer || !bulletData()->needTerraTest) return false;
  const float bottomOfLevel = layer->getLevelTotalRegion().minY();
  // Everything below the level counts as terrain, even where the map has nothing solid.
  const auto inTerrain = [&](Point place) {
    return place.y < bottomOfLevel || battles().isPositionSolid(place, false, isPosNeedConsiderMapElement());
  };
  // Reads the setting and the state after the delegate's call, so that a change made there already
  // counts in this tick.
  const auto stops = [&](BULLET_HIT_TERRA_TYPE type) {
    if (getHitTerraTypeStopMoving() == type) setDestinationPosition(kNoPlace);
    return getHitTerraTypeStopMoving() == type || getState() == VANISHED;
  };
  const Weak<QZBulletDelegate> delegate = getBulletDelegate();
  if (inTerrain(position_)) {
    if (delegate) delegate->bulletCenterHitTerra(this);
    if (stops(TERRA_STOPS_CENTER)) return true;
  }
  const Point bottom = getAABB().origin;
  if (inTerrain(bottom)) {
    if (delegate) delegate->bulletBottomCenterHitTerra(this);
    if (stops(TERRA_STOPS_BOTTOM)) return true;
  }
  // Stops the bullet on the ground, not inside it.
  const Point foot = getHitTerraTypeStopMoving() == TERRA_STOPS_BOTTOM ? bottom : getPosition();
  const Point nextFoot = foot + next - position_;
  if (getHitTerraTypeStopMoving() == TERRA_NO_STOP || !inTerrain(nextFoot)) return false;
  // The terrain test yields a place for the foot; adding `position_ - foot` turns it back into one
  // for the bullet. With position (100, 50) and foot (90, 40), a foot stopped at (95, 32) puts the
  // bullet at (105, 42).
  setPosition(newPositionWithTerraTest(foot, nextFoot) + position_ - foot);
  return true;
}

bool QZBulletObj::testEdgeTestIfNeccessary() {
  const QZGameLayer* layer = getGameLayer();
  if (!layer || !bulletData()->needEdgeTest) return false;
  constexpr Size kView{568, 360};
  const Point distance = position_ - layer->getCameraPosition();
  const auto stops = [&](BULLET_HIT_EDGE_TYPE type) {
    if (getHitEdgeTypeStopMoving() == type) setDestinationPosition(kNoPlace);
    return getHitEdgeTypeStopMoving() == type || getState() == VANISHED;
  };
  const Weak<QZBulletDelegate> delegate = getBulletDelegate();
  if (std::abs(distance.x) >= kView.width / 2 || std::abs(distance.y) >= kView.height / 2) {
    if (delegate) delegate->bulletCenterHitEdge(this);
    if (stops(EDGE_STOPS_CENTER)) return true;
  }
  const float left = layer->getCameraPosition().x - kView.width / 2, right = left + kView.width;
  const auto inView = [&](float x) { return x > left && x < right; };
  const Rect& box = getAABB();
  // Tests just the side that leads the flight, so vertical flight has no border contact. With the
  // camera at x = 1000, the view spans 716 to 1284, and a box flying right makes contact once its
  // right side reaches 1284.
  if (velocity_.x == 0 || inView(velocity_.x < 0 ? box.minX() : box.maxX())) return false;
  if (delegate) delegate->bulletBorderHitEdge(this);
  return stops(EDGE_STOPS_BORDER);
}

// --- Following the launcher

void QZBulletObj::setFollowLauncherEnabled(bool enabled) {
  // Doesn't renew `lastLauncherPosition_`: the first tick carries over all movement since that was
  // last stored.
  follows_ = enabled;
  if (enabled)
    scheduleObjSelector(&QZBulletObj::launcherFollowSchedule, kMoveInterval);
  else
    unscheduleObjSelector(&QZBulletObj::launcherFollowSchedule);
}

void QZBulletObj::launcherFollowSchedule(float) {
  if (!launcher_) return setFollowLauncherEnabled(false);
  const Point way = launcher_->getPosition() - lastLauncherPosition_;
  if (way == Point{}) return;
  lastLauncherPosition_ = launcher_->getPosition();
  Point next = position_ + way;
  if (QZBulletDelegate* delegate = getBulletDelegate()) delegate->bulletFollowingLauncher(this, next);
  setPosition(next);
  // The destination shifts by the launcher's step too; otherwise following would change the
  // remaining way and direction of the flight.
  if (hasDestination()) setDestinationPosition(getDestinationPosition() + way);
}
