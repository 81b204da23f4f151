/*
 * Tests two hitboxes against each other, and leaves the search for touched fighters to the
 * delegate; without one, nothing collides there.
 */
#include "Classes/world/objects/collision.h"

namespace QZCollision {

bool CollisionObject::collideWith(const CollisionObject& other, bool ignoreGroups) const {
  if (&other == this || !enabled_ || !other.enabled_) return false;
  const int group = getGroupIndex(), others = other.getGroupIndex();
  if (!ignoreGroups && group && others && (group != others || group < 0)) return false;
  const Rect& box = getAABB();
  return box.size != Size{} && box.intersects(other.getAABB());
}

bool CollisionObject::collideWithAny() {
  CollisionDelegate* delegate = getCollisionDelegate();
  return enabled_ && delegate && delegate->testCollide(this);
}

void CollisionObject::handleCollision() {
  CollisionDelegate* delegate = getCollisionDelegate();
  if (enabled_ && delegate) delegate->handleCollision(this);
}

const Rect& CollisionObject::getAABB() const {
  // `moved` only marks the box as stale, so several moves between two tests cost a single call of
  // `boxOnMap`.
  if (stale_) box_ = boxOnMap(), stale_ = false;
  return box_;
}

}  // namespace QZCollision
