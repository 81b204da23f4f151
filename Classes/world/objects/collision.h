#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/core/geometry.h"

class QZGameObj;

namespace QZCollision {

class CollisionObject;

/// The running fight, which finds out whom an object touches.
class CollisionDelegate : public virtual Watchable {
 public:
  virtual bool testCollide(CollisionObject*) { return false; }
  virtual void handleCollision(CollisionObject*) {}
};

/// A hitbox: a box on the map that others can touch.
class CollisionObject : public virtual Watchable {
 public:
  /// Boxes that share an edge touch; a single point touches nothing. Members of two groups other than 0 only when
  /// the groups are the same and not negative.
  bool collideWith(const CollisionObject& other, bool ignoreGroups = false) const;
  bool collideWithAny();
  /// Lets the delegate tell it, through `hasCollidedWith`, whom it touches.
  void handleCollision();

  /// False: it was touched, but that didn't count.
  virtual bool hasCollidedWith(QZGameObj&) { return false; }
  /// Of those that could touch it, one doesn't.
  virtual void hasNotCollidedWith(QZGameObj&) {}

  const Rect& getAABB() const;  ///< on the map
  const Rect& getLocalBB() const { return local_; }
  void setLocalBB(const Rect& box) { local_ = box, moved(); }  ///< in the object's own space

  bool isCollisionEnabled() const { return enabled_; }
  void setCollisionEnabled(bool enabled) { enabled_ = enabled; }

  /// Whoever fights belongs to one, and aims at the other.
  enum GROUP : int { PLAYER_GROUP = 1, FOE_GROUP = 2 };
  QZ_PROPERTY(int, getGroupIndex, setGroupIndex);
  QZ_PROPERTY(int, getGroupIndexOfTarget, setGroupIndexOfTarget);  ///< whom it aims at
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
