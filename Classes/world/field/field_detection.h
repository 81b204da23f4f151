#pragma once
#include <functional>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

class QZBulletObj;
class QZGameObj;
namespace QZCollision {
class CollisionObject;
}

/// The search for targets in a fight. What is asked for is a sum of bits, which exist in two places: as they are
/// for seeking from a point, and eight bits higher for scanning a rectangle.
class QZGameFieldDetectionDelegate : public virtual Watchable {
 public:
  enum SEEK : int {
    ENEMIES = 1,
    BOSSES = 2,
    PLAYER_SIDE = 4,
    ALIVE = 0x10,
    FOES_ALIVE = ENEMIES | BOSSES | ALIVE,
  };
  enum SCAN : int {
    SCAN_SHIFT = 8,
    FROM_RIGHT = 2,  ///< nearest to the rectangle's right edge, else to its left
    FROM_TOP = 2 << 4,
  };
  using Targets = std::vector<Ref<QZGameObj>>;

  /// Of those whose centre lies in the rectangle, the first one seen from its edge.
  virtual QZGameObj* scanTargets(const Rect& area, int condition, const Targets* excluded = nullptr) = 0;
  virtual QZGameObj* seekNearestTarget(Point from, int condition, const Targets* excluded = nullptr) = 0;
  virtual QZGameObj* seekNearestTarget(Point from, float radius, int condition, const Targets* excluded = nullptr) = 0;
  /// Of the first kind that has any: bosses, enemies, the player's side. An empty rectangle is no limit.
  virtual QZGameObj* seekFarthestTarget(Point from, int condition, const Rect& area,
                                        const Targets* excluded = nullptr) = 0;
  virtual Targets seekTargetInRegion(Point center, float radius, int condition) = 0;
  /// Of the bullets in flight that would hit whoever has this box, the first that counts.
  virtual QZBulletObj* queryThreateningBullets(const QZCollision::CollisionObject& box,
                                               const std::function<bool(const QZBulletObj&)>& counts) = 0;
  /// For a while all who look for a target of its kind find this one.
  virtual void setSneer(QZGameObj*) {}
};
