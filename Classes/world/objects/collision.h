#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/core/geometry.h"

class QZGameObj;

namespace QZCollision {

class CollisionObject;

/// The running fight, which finds the fighters that an object touches.
class CollisionDelegate : public virtual Watchable {
 public:
  virtual bool testCollide(CollisionObject*) { return false; }
  virtual void handleCollision(CollisionObject*) {}
};

/// An object with a hitbox on the map.
class CollisionObject : public virtual Watchable {
 public:
  /// Returns whether the hitboxes overlap or share an edge. If this object's box is empty, it touches nothing. Objects
  /// in two groups other than 0 only collide if the groups are equal and not negative.
  bool collideWith(const CollisionObject& other, bool ignoreGroups = false) const;
  bool collideWithAny();
  /// Asks the delegate to call `hasCollidedWith` for each fighter that this object touches.
  void handleCollision();

  /// Handles contact with a fighter. Don't rely on the result: some bullets return false after a hit.
  virtual bool hasCollidedWith(QZGameObj&) { return false; }
  /// Called for fighters on the player's side that this object could hit, but doesn't touch.
  virtual void hasNotCollidedWith(QZGameObj&) {}

  const Rect& getAABB() const;  ///< hitbox in map coordinates
  const Rect& getLocalBB() const { return local_; }
  void setLocalBB(const Rect& box) { local_ = box, moved(); }  ///< hitbox relative to the object

  bool isCollisionEnabled() const { return enabled_; }
  void setCollisionEnabled(bool enabled) { enabled_ = enabled; }

  /// The two sides of a fight. Each fighter belongs to one and attacks the other.
  enum GROUP : int { PLAYER_GROUP = 1, FOE_GROUP = 2 };
  QZ_PROPERTY(int, getGroupIndex, setGroupIndex);
  QZ_PROPERTY(int, getGroupIndexOfTarget, setGroupIndexOfTarget);  ///< the group that the object attacks
  QZ_PROPERTY(Weak<CollisionDelegate>, getCollisionDelegate, setCollisionDelegate);

 protected:
  void moved() { stale_ = true; }
  virtual Rect boxOnMap() const { return local_; }

 private:
  Rect local_;
  mutable Rect box_;
  mutable bool stale_ = true;
  bool enabled_ = true;
};

}  // namespace QZCollision
