// Movement nodes. They run until the fighter has arrived.
#include <cmath>

#include "Classes/ai/thinker.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"

namespace BehaviorTree {
namespace {

// Distance at which a place counts as reached, since a step rarely ends exactly on it.
constexpr float kThere = 10;

void halt(QZGameObj& body) {
  // If the fighter can't become idle now, its velocity stays as it is.
  if (body.setState(QZGameObj::IDLE)) body.setVelocity(Point{});
}

BEHAVIOR_STATUS walk(QZGameObj& body, Point place) {
  // Limited first, so that a place out of bounds becomes one where the fighter can arrive. Only x
  // decides about arrival: for 100, it has arrived at 91 but not at 90.
  place = body.positionLimiter(place);
  if (std::abs(place.x - body.getPosition().x) < kThere) return halt(body), BEHAVIOR_SUCCESS;
  return body.moveToDestinationNaturally(place) ? BEHAVIOR_RUNNING : BEHAVIOR_FAILURE;
}

/// Returns the component of `way` in this direction.
Point along(Point way, DIRECTION direction) {
  return {direction == STRAIGHT || direction == ACROSS ? way.x : 0,
          direction == STRAIGHT || direction == UP_OR_DOWN ? way.y : 0};
}

/// A range of distances from a point. The limits are squared.
struct Band {
  float nearest, farthest;
  Keep how;

  // Measures anew in each run and stores nothing, so the range follows a centre that moves.
  BEHAVIOR_STATUS operator()(Thinker& owner) const {
    const QZMovableObj* centre = owner.queryAssociatedMovableObj(how.from);
    if (!centre) return BEHAVIOR_FAILURE;
    QZGameObj& body = owner.body();
    const Point from = centre->getPosition(), way = along(body.getPosition() - from, how.direction);
    const float distance = way.dot(way);
    if (nearest <= distance && distance <= farthest) {
      halt(body);
      if (how.faces) lookAt(body, way);
      return BEHAVIOR_SUCCESS;
    }
    const Point place = placeFor(body, from, way);
    const Point left = place - body.getPosition();
    // The map's limits can keep the place outside the range. A fighter that already stands there
    // has done what it can; without this it would be sent to the same spot again and again.
    if (body.getState() == QZGameObj::IDLE && left.dot(left) < kThere * kThere) {
      lookAt(body, way);
      return BEHAVIOR_SUCCESS;
    }
    if (body.moveToDestinationNaturally(place)) return BEHAVIOR_RUNNING;
    // The jump goes towards the place, with 1 for greater x. The node fails all the same.
    if (how.jumps) owner.jumpNaturally(left.x > 0 ? 1 : 0);
    return BEHAVIOR_FAILURE;
  }

 private:
  /// Returns a place within the range, on the fighter's side if there is room.
  Point placeFor(const QZGameObj& body, Point from, Point way) const {
    constexpr float kInside = 1.5f;
    // Aims slightly inside the nearer limit, so that rounding doesn't leave the fighter outside.
    // With limits 900 and 8100, it goes to just under 90 from outside and just over 30 from
    // inside.
    const float radius = std::sqrt(way.dot(way) > farthest ? farthest - kInside : nearest + kInside);
    const Point offset = way.normalized() * radius, place = body.positionLimiter(from + offset);
    // If the limiter had to move the place in a direction that counts, the opposite side of the
    // centre is used. For ACROSS, a change of y doesn't matter.
    const bool hasRoom = along(place - (from + offset), how.direction) == Point{};
    return hasRoom ? place : body.positionLimiter(from - offset);
  }

  static void lookAt(QZGameObj& body, Point fromThere) {
    // A positive result means that the fighter looks away from the centre, so it turns round.
    if (body.getState() == QZGameObj::IDLE && body.forward(fromThere.x) > 0)
      body.setOrientation(fromThere.x < 0 ? 1 : 0);
  }
};

}  // namespace

Branch keep(float nearest, float farthest, Keep how) {
  // Twice kInside, in squared units, so both aims lie within the range. Limits of 50 and 50 become
  // 2500 and 2503, and both aims are 2501.5.
  constexpr float kNarrowest = 3;
  if (!how.areSquares) nearest *= nearest, farthest *= farthest;
  return act(Band{nearest, std::max(farthest, nearest + kNarrowest), how});
}

// `place` is an offset from the other object, added in each run, so the goal moves with it.
Branch walkTo(Point place, Who from) {
  return act([=](Thinker& owner) {
    const QZMovableObj* there = owner.queryAssociatedMovableObj(from);
    return there ? walk(owner.body(), there->getPosition() + place) : BEHAVIOR_FAILURE;
  });
}

Branch walkInView(Point place) {
  return act([=](Thinker& owner) {
    const QZGameLayer* layer = owner.body().getGameLayer();
    // Converted in each run, because the same point of the screen can be another place on the map
    // once the view has moved.
    return layer ? walk(owner.body(), layer->convertScreenPosToMapSpace(place)) : BEHAVIOR_FAILURE;
  });
}

}  // namespace BehaviorTree
