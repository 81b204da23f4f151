/*
 * Builds a condition that looks for bullets near a fighter. It asks the running field for a bullet
 * in a box around the fighter, with a filter by id and by `threatens`. The bullet found is stored
 * in the Thinker, where later nodes such as `dodge` read it.
 */
#include <algorithm>

#include "Classes/ai/thinker.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

namespace BehaviorTree {
namespace {

/// Returns whether the bullet flies towards the fighter, or the fighter runs into it.
bool threatens(const QZBulletObj& bullet, const QZGameObj& body) {
  if (bullet.collideWith(body)) return true;
  const Point way = body.getPosition() - bullet.getPosition();
  // Less than 90 degrees off counts as towards: velocity (5, 0) and way (10, 3) give 50.
  if (bullet.getVelocity() != Point{}) return bullet.getVelocity().dot(way) > 0;
  constexpr float kAhead = .70710678f;  // within 45 degrees
  const Point velocity = body.getVelocity();
  // Applies to bullets that stand still. A fighter at rest is excluded first, since a zero vector
  // has no direction.
  return velocity != Point{} && velocity.normalized().dot((way * -1).normalized()) >= kAhead;
}

/// Returns the region on the map, mirrored to the side that the fighter faces.
QZCollision::CollisionObject around(const QZGameObj& body, const Rect& region) {
  // Regions are written for orientation 0. An x range of -100 to 20 becomes -20 to 100 for
  // orientation 1.
  const float left = body.getOrientation() == 1 ? -region.maxX() : region.minX();
  QZCollision::CollisionObject box;
  box.setGroupIndex(body.getGroupIndex());
  box.setLocalBB({body.getPosition() + Point{left, region.minY()}, region.size});
  return box;
}

}  // namespace

Branch alert(Alert what) {
  return check([=](Thinker& owner) {
    QZGameFieldDetectionDelegate* field = QZGameSceneProtocol::running();
    const QZGameObj& body = owner.body();
    const auto counts = [&](const QZBulletObj& bullet) {
      const bool isMeant =
          what.bullets.empty() || std::count(what.bullets.begin(), what.bullets.end(), bullet.getData()->id);
      return isMeant && (!what.threatening || threatens(bullet, body));
    };
    // Stores null if nothing is found, so an old threat doesn't linger.
    owner.setThreatBullet(field ? field->queryThreateningBullets(around(body, what.region), std::cref(counts))
                                : nullptr);
    return owner.getThreatBullet() != nullptr;
  });
}

}  // namespace BehaviorTree
