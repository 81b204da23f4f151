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

/// Finds targets in a fight. A condition is a sum of SEEK bits. For `scanTargets`, these are shifted by SCAN_SHIFT and
/// combined with SCAN bits.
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
    FROM_RIGHT = 2,     ///< searches from the right edge; default: from the left
    FROM_TOP = 2 << 4,  ///< only decides if the distances are equal; default: from the bottom
  };
  using Targets = std::vector<Ref<QZGameObj>>;

  /// Returns the target that is nearest to an edge of `area`. Only targets count whose centre is inside.
  virtual QZGameObj* scanTargets(const Rect& area, int condition, const Targets* excluded = nullptr) = 0;
  virtual QZGameObj* seekNearestTarget(Point from, int condition, const Targets* excluded = nullptr) = 0;
  virtual QZGameObj* seekNearestTarget(Point from, float radius, int condition, const Targets* excluded = nullptr) = 0;
  /// Searches the bosses, then the enemies, then the player's side. Returns the farthest target of the first group that
  /// has any. An empty `area` means no limit.
  virtual QZGameObj* seekFarthestTarget(Point from, int condition, const Rect& area,
                                        const Targets* excluded = nullptr) = 0;
  virtual Targets seekTargetInRegion(Point center, float radius, int condition) = 0;
  /// Returns the first launched bullet that would hit this box and for which `counts` returns true.
  virtual QZBulletObj* queryThreateningBullets(const QZCollision::CollisionObject& box,
                                               const std::function<bool(const QZBulletObj&)>& counts) = 0;
  /// For some seconds, searches for a single target find this fighter first, wherever it is.
  virtual void setSneer(QZGameObj*) {}
};
